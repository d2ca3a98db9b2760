/*
 * Holds the app's process-wide state and passes changes of it on to events, the world and the
 * preferences. SetIdentity has to come before SetFolders, which builds folder names from the
 * identifier and the product name. SetFolders then locks the root folder for this process, opens
 * the preferences in it and counts the session. Quit only sets a flag and an exit code for others
 * to read, while SetPaused and SetFocused act at once, and only on a real change.
 */
#include "engine/device/Application.h"

#include <SDL.h>
#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/device/SavedFile.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

constexpr char kSessionKey[] = "engine.sessions";

// All in one struct, so that Reset can put back every default, and drop the event handlers, with a
// single assignment.
struct State {
  Application::Identity identity;
  Application::Folders folders;
  bool quitting = false, paused = false, focused = true;
  int exitCode = 0;
  Event<bool> onPaused;
  Event<> onMovedToBackground, onLowMemory;
  Application::Opener opener = nullptr;
  std::string clipboard;  // while there is no window system to keep it
};
State state;

int occupied = -1;  // the folder that this process holds

// Two windows would overwrite what a child has done in the other one.
void Occupy(const std::string& folder) {
  // The old lock goes first. An flock belongs to the opened file, not to the process, so a second
  // call for the same folder would otherwise be refused by our own lock.
  if (occupied >= 0) ::close(std::exchange(occupied, -1));
  // Without O_CLOEXEC a program started from here would inherit the descriptor, and the folder
  // would stay locked after the app has ended.
  const int opened = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  // Another one that is just ending may still have it for a moment.
  for (int tries = 20; opened >= 0 && ::flock(opened, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
       --tries) {
    // Twenty waits of 50 ms make one second before it gives up. Errors other than EWOULDBLOCK end
    // the loop without waiting.
    if (tries == 0) {
      ::close(opened);
      throw std::runtime_error(state.identity.productName + " is open already.");
    }
    ::usleep(50000);
  }
  occupied = opened;
}

std::string Home() {
  if (const char* home = std::getenv("HOME"); home && home[0] == '/') return home;
  const passwd* user = ::getpwuid(::getuid());
  if (user && user->pw_dir && user->pw_dir[0] == '/') return user->pw_dir;
  throw std::runtime_error("You have no home folder. --data names another one.");
}

// An environment variable that names a folder, or the folder of that name in the user's home.
std::string UserFolder(const char* variable, const char* inHome) {
  const char* value = std::getenv(variable);
  if (value && value[0] == '/') return value;
  return Home() + "/" + inHome;
}

// Where the desktop keeps pictures: a line XDG_PICTURES_DIR="$HOME/Bilder" in its settings.
std::string PicturesFolder() {
  std::string settings;
  try {
    settings = Files::Read(UserFolder("XDG_CONFIG_HOME", ".config") + "/user-dirs.dirs").value_or("");
  } catch (const std::exception& problem) {
    Log::Warning(std::string("[Application] ") + problem.what());
  }
  for (const std::string& line : Split(settings, '\n')) {
    constexpr std::string_view kStart = "XDG_PICTURES_DIR=\"";
    if (!line.starts_with(kStart)) continue;
    // For XDG_PICTURES_DIR="$HOME/Bilder" the start has 18 characters and the closing quote is at
    // 30, so 12 characters are taken: $HOME/Bilder. Without a closing quote the length is huge,
    // and substr takes the rest of the line.
    std::string folder = line.substr(kStart.size(), line.find('"', kStart.size()) - kStart.size());
    folder = Replace(folder, "$HOME", Home());
    // A relative path is passed over; if no later line gives an absolute one, the environment
    // variable or "Pictures" in the home folder decides.
    if (folder.starts_with('/')) return folder;
  }
  return UserFolder("XDG_PICTURES_DIR", "Pictures");
}

bool OpenOnDesktop(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }

// What can't be kept there isn't kept, and play goes on.
void TryToMake(const std::string& folder) {
  try {
    Files::MakeFolder(folder);
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Application] ") + problem.what());
  }
}

// Letters, a colon, something. Files aren't addresses: the desktop might run them.
bool IsAddress(const std::string& address) {
  size_t colon = address.find(':');
  if (colon == std::string::npos || colon == 0 || colon + 1 == address.size()) return false;
  std::string scheme = ToLower(address.substr(0, colon));
  bool plain = std::all_of(scheme.begin(), scheme.end(), [](unsigned char c) {
    return std::isalnum(c) || c == '+' || c == '-' || c == '.';
  });
  // The first character can be read because a colon at position 0 was refused above. It must be a
  // letter, so "+a:b" is no address. The scheme is in lower case by now, which catches "FILE:" as
  // well.
  return plain && std::isalpha(static_cast<unsigned char>(scheme[0])) && scheme != "file";
}

}  // namespace

const Application::Identity& Application::Who() { return state.identity; }
void Application::SetIdentity(Identity identity) { state.identity = std::move(identity); }

const Application::Folders& Application::Where() { return state.folders; }

void Application::SetFolders(const std::string& root, const std::string& packaged) {
  const std::string& id = state.identity.identifier;
  // Made absolute, so that a later change of the working directory doesn't move the app's files.
  std::string own = root.empty() ? UserFolder("XDG_DATA_HOME", ".local/share") + "/" + id
                                 : std::filesystem::absolute(root).string();
  // Filled by position: the order has to follow the members of Folders.
  state.folders = {own, own + "/files", own + "/cache", packaged, own + "/gallery", own + "/external"};
  if (root.empty()) {
    state.folders.cache = UserFolder("XDG_CACHE_HOME", ".cache") + "/" + id;
    state.folders.gallery = PicturesFolder() + "/" + state.identity.productName;
  }
  // The folder has to exist before Occupy can open and lock it. Nothing else in it is touched
  // until the lock is held.
  TryToMake(own);
  Occupy(own);
  for (const std::string* folder : {&state.folders.data, &state.folders.cache, &state.folders.external})
    TryToMake(*folder);
  // Only after Occupy: before that, the leftovers might be files that another running process is
  // still writing.
  for (const std::string& folder : {own, state.folders.cache}) Files::DeleteLeftovers(folder);
  Preferences::Open(own + "/preferences.json");
  // SessionCount reads the preferences, so they have to be open by now. A missing or unreadable
  // number counts as 0, which makes this session 1.
  Preferences::SetString(kSessionKey, std::to_string(SessionCount() + 1));
}

int Application::SessionCount() {
  int64_t count = 0;
  return ParseInt(Preferences::GetString(kSessionKey), count) ? static_cast<int>(count) : 0;
}

void Application::Quit(int exitCode) {
  // The first call decides the code: after Quit(3), a Quit(0) during the same shutdown still ends
  // with 3.
  if (!state.quitting) state.exitCode = exitCode;
  state.quitting = true;
}
bool Application::Quitting() { return state.quitting; }
int Application::ExitCode() { return state.exitCode; }
void Application::MoveToBackground() { state.onMovedToBackground(); }

bool Application::Paused() { return state.paused; }
Event<bool>& Application::OnPaused() { return state.onPaused; }
Event<>& Application::OnMovedToBackground() { return state.onMovedToBackground; }
Event<>& Application::OnLowMemory() { return state.onLowMemory; }

void Application::SetPaused(bool paused) {
  if (paused == state.paused) return;
  // Set before anybody is told, so that handlers which ask Paused() get the new value.
  state.paused = paused;
  state.onPaused(paused);
  World::SendPause(paused);
  // WriteHeld stands on the left so that it runs on pausing and on resuming alike; behind the ||
  // it would be skipped whenever paused is true.
  if (SavedFile::WriteHeld() || paused) Preferences::Save();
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
  // What follows the host may be private: a code, for instance, with which a password is changed.
  const size_t host = address.find("://");
  // With "://" the search starts behind it and cuts at the first slash, question mark or hash; if
  // there is none, the whole address is shown. Without it only the scheme remains: "tel:123" is
  // cut at 3 and gives "tel".
  std::string shown = address.substr(
      0, host == std::string::npos ? address.find(':') : address.find_first_of("/?#", host + 3));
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
  // SDL hands over memory of its own, which SDL_free has to release, so the text is copied first.
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void Application::SetClipboard(const std::string& text) {
  // Kept here even when there is a window, so that Clipboard() still has this text once the video
  // system is closed.
  state.clipboard = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

void Application::Reset() {
  SavedFile::ForgetHeld("");
  state = {};
  // The descriptor isn't part of State, so it is closed separately. Closing it gives up the lock
  // and lets the folder be taken again.
  if (occupied >= 0) ::close(std::exchange(occupied, -1));
}

}  // namespace engine
