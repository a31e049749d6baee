# What this computer needs for the game. Sourced by play, test and bench.

# need COMMAND-OR-FILE PACKAGE ...: installs the Debian packages whose command or file is missing, saying which.
need() {
  local missing=() libraries
  libraries=$(/sbin/ldconfig -p)
  while [ $# -gt 0 ]; do
    case $1 in
      /*) compgen -G "$1" >/dev/null || missing+=("$2") ;;
      lib*) [[ $libraries == *"$1"* ]] || missing+=("$2") ;;
      *) command -v "$1" >/dev/null || missing+=("$2") ;;
    esac
    shift 2
  done
  [ ${#missing[@]} -eq 0 ] && return
  local admin=()
  [ "$(id -u)" -eq 0 ] || admin=(sudo -n)
  if ! command -v apt-get >/dev/null || ! "${admin[@]}" true 2>/dev/null; then
    echo "Please install first: ${missing[*]} (these are their names on Debian)" >&2
    exit 1
  fi
  echo "Installing ${missing[*]}" >&2
  export DEBIAN_FRONTEND=noninteractive
  { "${admin[@]}" apt-get update -qq && "${admin[@]}" apt-get install -y -qq "${missing[@]}"; } >/dev/null 2>&1 ||
    { echo "Could not install: ${missing[*]}" >&2; exit 1; }
}

need_sdk() {
  command -v dotnet >/dev/null || { echo "Please install the .NET 10 SDK first: https://dotnet.microsoft.com/download" >&2; exit 1; }
}

# What the game is built and runs with.
need_game() {
  need_sdk
  need libGL.so.1 libgl1 libX11.so.6 libx11-6 libXrandr.so.2 libxrandr2 libXinerama.so.1 libxinerama1 \
    libXcursor.so.1 libxcursor1 libXi.so.6 libxi6 libasound.so.2 libasound2 \
    /usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf fonts-comfortaa \
    /usr/share/fonts/truetype/andika/Andika-Regular.ttf fonts-sil-andika \
    /usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc fonts-noto-cjk
}

# A screen that nobody sees, for programs that need one.
need_screen() {
  need Xvfb xvfb openbox openbox xdotool xdotool '/usr/lib/*/dri/swrast_dri.so' libgl1-mesa-dri
}

# build PROJECT: quietly, unless something is wrong.
build() {
  local log
  log=$(dotnet build "$1" -c Release -v quiet --nologo 2>&1) || { echo "$log" >&2; exit 1; }
}

# bake: brings the game's files in line with assets/.
bake() {
  dotnet src/bake/bin/Release/net10.0/*/bake.dll assets baked
}
