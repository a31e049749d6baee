# Installs dependencies and builds projects. Sourced by the other scripts, and by play, test and bench.

# What building and running the game need: a command, library or file, and the Debian package that has it. A package is
# named by a pattern if its name differs between releases.
game_needs=(
  libGL.so.1 libgl1 libX11.so.6 libx11-6 libXext.so.6 libxext6 libXrandr.so.2 libxrandr2
  libXcursor.so.1 libxcursor1 libXss.so.1 libxss1 libwayland-egl.so.1 libwayland-egl1
  libwayland-cursor.so.0 libwayland-cursor0 libasound.so.2 '^libasound2(t64)?$'
  /usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf fonts-comfortaa
  /usr/share/fonts/truetype/andika/Andika-Regular.ttf fonts-sil-andika
  /usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc fonts-noto-cjk
)
# A virtual display and the tools that drive it, for tests and benchmarks.
screen_needs=(Xvfb xvfb xauth xauth openbox openbox xdotool xdotool '/usr/lib/*/dri/swrast_dri.so' libgl1-mesa-dri)

# need COMMAND-OR-FILE PACKAGE ...: installs the Debian packages whose command or file is missing, and names them. If
# anything is still missing, it names all of that and exits.
need() {
  local missing=() libraries ready=true
  command -v dotnet >/dev/null || {
    echo "Please install the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2
    ready=false
  }
  # .NET itself doesn't start without ICU.
  set -- libicuuc.so '^libicu[0-9]*$' "$@"
  libraries=$(/sbin/ldconfig -p)
  while [ $# -gt 0 ]; do
    case $1 in
      /*) compgen -G "$1" >/dev/null || missing+=("$2") ;;
      lib*) [[ $libraries == *"$1"* ]] || missing+=("$2") ;;
      *) command -v "$1" >/dev/null || missing+=("$2") ;;
    esac
    shift 2
  done
  [ ${#missing[@]} -eq 0 ] || install "${missing[@]}" || ready=false
  $ready || exit 1
}

# install PACKAGE ...: installs Debian packages. On a terminal, sudo may ask for the password.
install() {
  local admin=() log reason= packages
  packages="$# Debian package$([ $# -eq 1 ] || echo s)"
  if ! command -v apt-get >/dev/null; then
    echo "Please first install what these Debian packages contain: $*" >&2
    return 1
  fi
  if [ "$(id -u)" -ne 0 ]; then
    admin=(sudo -p "Password of %p, to install $packages: ")
    [ -t 0 ] || admin+=(-n)
    if ! command -v sudo >/dev/null || ! "${admin[@]}" true; then
      echo "Please install these Debian packages first, as root: apt-get install ${*@Q}" >&2
      return 1
    fi
  fi
  echo "Installing $packages ..." >&2
  admin+=(env DEBIAN_FRONTEND=noninteractive)
  "${admin[@]}" apt-get update -qq -o APT::Update::Error-Mode=any >/dev/null 2>&1 || reason="Is the network up?"
  log=$("${admin[@]}" apt-get install -y -qq -o DPkg::Lock::Timeout=600 "$@" 2>&1) || {
    echo "Could not install them. ${reason:-$(tail -n 1 <<<"$log")}" >&2
    return 1
  }
}

# Waits for other builds in this checkout, and holds the build lock until this shell exits.
build_alone() {
  exec 9<scripts/machine.sh
  flock -n 9 || { echo "Waiting for another build ..." >&2; flock 9; }
}

# Prints a hash of the names, sizes and times of all sources. Any change alters it, also one back to an older file.
sources() {
  find src assets ./*.props ./*.targets global.json \( -name bin -o -name obj \) -prune -o -type f -printf '%p %s %T@\n' |
    LC_ALL=C sort | sha256sum
}

is_built() {
  [ -e baked/.built ] && compgen -G "src/play/bin/Release/net10.0/*/zorvane.dll" >/dev/null &&
    [ "$(sources)" = "$(cat baked/.built)" ]
}

# compile PROJECT: builds a project. Prints the build log only on failure.
compile() {
  local log
  # The compiler server outlives the build, so it must not inherit the lock.
  log=$(dotnet build "$1" -c Release -v quiet --nologo 2>&1 9<&-) && return
  # Nothing has been compiled then, so the log holds only this error, once for each project or package.
  [[ $log != *NU1301* ]] || log="Could not download the packages that the build needs. Is the network up?"
  echo "$log" >&2
  exit 1
}

# build_game PROJECT ...: builds the projects and bakes assets/.
build_game() {
  local now project
  need "${game_needs[@]}"
  if [ -d src/play/obj ]; then
    echo "Building the game ..." >&2
  else
    echo "Building the game. The first time, this takes a few minutes and downloads packages ..." >&2
  fi
  now=$(sources)
  mkdir -p baked
  rm -f baked/.built
  for project; do
    compile "$project"
  done
  dotnet src/bake/bin/Release/net10.0/*/bake.dll assets baked
  echo "$now" >baked/.built
}
