"use strict";

const element = (id) => document.getElementById(id);
/**
 * The null start differs from every reply, so the first refresh draws even an empty log.
 */
let shownLog = null;
/**
 * -1 means no history entry is shown. ArrowUp counts up from 0, and running a command resets it.
 */
let historyIndex = -1;

// Calls a console route and returns its text. Throws if the game is paused or gone, or if the route failed.
async function call(route, query = {}) {
  const response = await fetch(`/console/${route}?${new URLSearchParams(query)}`, { cache: "no-store" });
  if (!response.ok) throw new Error(response.statusText);
  return response.text();
}

async function refreshLog() {
  const text = await call("out");
  // Leaving an unchanged log alone keeps the user's text selection and scroll position between
  // polls.
  if (text === shownLog) return;
  shownLog = text;
  const log = element("log");
  // This has to be measured before the content is replaced, which changes the scroll height. Up to
  // 20 pixels above the end still counts as the end.
  const followsEnd = log.scrollTop + log.clientHeight >= log.scrollHeight - 20;
  // Splitting yields plain text, then the type and the message of an engine entry, then plain text again.
  const parts = text.replace(/\n?\[br\]/g, "").split(/\[(Log|Warning|Error|Exception|Assert)\](.*?)\[\/\1\]/s);
  log.replaceChildren(parts[0]);
  // With its two capture groups, the split turns "a[Log]b[/Log]c" into "a", "Log", "b", "c", hence
  // the step of 3.
  for (let i = 1; i < parts.length; i += 3) {
    const entry = document.createElement("span");
    entry.className = parts[i];
    entry.textContent = parts[i + 1];
    log.append(entry, parts[i + 2]);
  }
  if (followsEnd) log.scrollTop = log.scrollHeight;
}

async function refreshInfo() {
  const info = new DOMParser().parseFromString(await call("getInfo"), "text/xml").documentElement;
  const table = element("info");
  // The reply has arrived by now, so a failed request leaves the old rows in place.
  table.replaceChildren();
  for (const fact of info.children) {
    const row = table.insertRow();
    row.insertCell().textContent = fact.tagName.toLowerCase().replaceAll("_", " ");
    row.insertCell().textContent = fact.textContent;
  }
}

async function poll() {
  try {
    await refreshLog();
    await refreshInfo();
    element("status").textContent = "connected";
  } catch {
    element("status").textContent = "the game is paused or closed";
  }
  // The next poll is scheduled only after this one has ended, also when it failed, so polls don't
  // overlap and the page reconnects by itself.
  setTimeout(poll, 500);
}

async function listFunctions() {
  // A line "Give[int,string]" yields the name "Give" and the parameters "int,string"; "Reset[]"
  // yields empty parameters and needs no prompt.
  for (const [, name, parameters] of (await call("getFunctions")).matchAll(/^(.+?)\[(.*)\]$/gm)) {
    const button = document.createElement("button");
    button.textContent = name;
    button.onclick = () => {
      const values = parameters === "" ? "" : prompt(`Arguments, separated by commas: ${parameters}`);
      // Cancelling the prompt gives null and calls nothing, while an empty answer sends the bare
      // name.
      if (values !== null) call("callFunction", { command: encodeURIComponent(values ? `${name},${values}` : name) });
    };
    element("functions").append(button, " ");
  }
}

async function recall(input, index) {
  const line = index < 0 ? "" : await call("commandHistory", { index });
  // An empty reply to a real index means there is no such entry, so the input and the position
  // stay as they are.
  if (index >= 0 && line === "") return;
  historyIndex = Math.max(index, -1);
  input.value = line;
}

element("command").onkeydown = async (event) => {
  const input = event.target;
  if (!["Enter", "Tab", "ArrowUp", "ArrowDown"].includes(event.key)) return;
  // This must run before the first await, or the browser would already have moved the focus or the
  // caret.
  event.preventDefault();
  if (event.key === "Enter") {
    // The route decodes its value a second time.
    const command = encodeURIComponent(input.value);
    // Clearing before the request keeps text typed while it runs from being wiped.
    input.value = "";
    historyIndex = -1;
    await call("run", { command });
  } else if (event.key === "Tab") {
    input.value = await call("complete", { command: input.value });
  } else {
    await recall(input, historyIndex + (event.key === "ArrowUp" ? 1 : -1));
  }
  await refreshLog();
};

for (const button of document.querySelectorAll("[data-screenshot]")) {
  button.onclick = async () => {
    const link = element("download");
    link.href = link.firstElementChild.src = `data:image/png;base64,${await call(button.dataset.screenshot)}`;
    link.hidden = false;
  };
}

element("clear").onclick = () => call("clear").then(refreshLog);
element("reset").onclick = () => {
  if (confirm("Delete the active player's progress and tracks?")) call("resetSaveFile");
};

call("pageTitle").then((title) => (document.title = element("title").textContent = `${title}: debug console`));
listFunctions();
poll();
