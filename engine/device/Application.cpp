#include "engine/device/Application.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

constexpr char kSessionKey[] = "engine.sessions";

struct State {
  Application::Identity identity;
  Application::Folders folders;
  bool quitting = false, paused = false, focused = true;
  int exitCode = 0;
  Event<bool> onPaused;
  Event<> onMovedToBackground;
  Application::Opener opener = nullptr;
  std::string clipboard;  // while there is no window system to keep it
};
State state;

// An environment variable that names a folder, or the folder of that name in the user's home.
std::string UserFolder(const char* variable, const char* inHome) {
  const char* value = std::getenv(variable);
  if (value && value[0] == '/') return value;
  const char* home = std::getenv("HOME");
  return std::string(home ? home : "/tmp") + "/" + inHome;
}

// Where the desktop keeps pictures: a line XDG_PICTURES_DIR="$HOME/Bilder" in its settings.
std::string PicturesFolder() {
  std::string settings =
      Files::Read(UserFolder("XDG_CONFIG_HOME", ".config") + "/user-dirs.dirs").value_or("");
  for (const std::string& line : Split(settings, '\n')) {
    constexpr std::string_view kStart = "XDG_PICTURES_DIR=\"";
    if (!line.starts_with(kStart)) continue;
    std::string folder = line.substr(kStart.size(), line.find('"', kStart.size()) - kStart.size());
    const char* home = std::getenv("HOME");
    folder = Replace(folder, "$HOME", home ? home : "");
    if (folder.starts_with('/')) return folder;
  }
  return UserFolder("XDG_PICTURES_DIR", "Pictures");
}

bool OpenOnDesktop(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }

// Letters, a colon, something. Files aren't addresses: the desktop might run them.
bool IsAddress(const std::string& address) {
  size_t colon = address.find(':');
  if (colon == std::string::npos || colon == 0 || colon + 1 == address.size()) return false;
  std::string scheme = ToLower(address.substr(0, colon));
  bool plain = std::all_of(scheme.begin(), scheme.end(), [](unsigned char c) {
    return std::isalnum(c) || c == '+' || c == '-' || c == '.';
  });
  return plain && std::isalpha(static_cast<unsigned char>(scheme[0])) && scheme != "file";
}

}  // namespace

const Application::Identity& Application::Who() { return state.identity; }
void Application::SetIdentity(Identity identity) { state.identity = std::move(identity); }

const Application::Folders& Application::Where() { return state.folders; }

void Application::SetFolders(const std::string& root, const std::string& packaged) {
  const std::string& id = state.identity.identifier;
  std::string own = root.empty() ? UserFolder("XDG_DATA_HOME", ".local/share") + "/" + id
                                 : std::filesystem::absolute(root).string();
  state.folders = {own, own + "/files", own + "/cache", packaged, own + "/gallery", own + "/external"};
  if (root.empty()) {
    state.folders.cache = UserFolder("XDG_CACHE_HOME", ".cache") + "/" + id;
    state.folders.gallery = PicturesFolder() + "/" + state.identity.productName;
  }
  for (const std::string* folder : {&state.folders.data, &state.folders.cache, &state.folders.external})
    Files::MakeFolder(*folder);
  Files::DeleteLeftovers(own);
  Preferences::Open(own + "/preferences.json");
  Preferences::SetString(kSessionKey, std::to_string(SessionCount() + 1));
}

int Application::SessionCount() {
  int64_t count = 0;
  return ParseInt(Preferences::GetString(kSessionKey), count) ? static_cast<int>(count) : 0;
}

void Application::Quit(int exitCode) {
  if (!state.quitting) state.exitCode = exitCode;
  state.quitting = true;
}
bool Application::Quitting() { return state.quitting; }
int Application::ExitCode() { return state.exitCode; }
void Application::MoveToBackground() { state.onMovedToBackground(); }

bool Application::Paused() { return state.paused; }
Event<bool>& Application::OnPaused() { return state.onPaused; }
Event<>& Application::OnMovedToBackground() { return state.onMovedToBackground; }

void Application::SetPaused(bool paused) {
  if (paused == state.paused) return;
  state.paused = paused;
  state.onPaused(paused);
  World::SendPause(paused);
  if (paused) Preferences::Save();
}

void Application::SetFocused(bool focused) {
  if (focused == state.focused) return;
  state.focused = focused;
  World::SendFocus(focused);
}

bool Application::OpenAddress(const std::string& address) {
  if (!IsAddress(address)) {
    Log::Error("[Application] This is no address that can be opened: " + address);
    return false;
  }
  bool opened = (state.opener ? state.opener : &OpenOnDesktop)(address);
  // What follows the question mark may be private.
  std::string shown = address.substr(0, address.find_first_of("?#"));
  if (opened)
    Log::Info("[Application] Opened " + shown);
  else
    Log::Error("[Application] Nothing on this device opens " + shown);
  return opened;
}
void Application::SetOpener(Opener opener) { state.opener = opener; }

std::string Application::Clipboard() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return state.clipboard;
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void Application::SetClipboard(const std::string& text) {
  state.clipboard = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

void Application::Reset() { state = {}; }

}  // namespace engine
