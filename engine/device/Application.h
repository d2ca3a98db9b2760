#pragma once
// The app as the system sees it: who it is, where its files are, and when it pauses and ends.
#include <string>

#include "engine/core/Event.h"

namespace engine {

class Application {
 public:
  static constexpr const char* kEngineVersion = "1.0";
  struct Identity {
    std::string identifier = "com.example.app";
    std::string productName = "App";
    std::string version = "1.0.0";
  };
  static const Identity& Who();
  static void SetIdentity(Identity identity);

  struct Folders {
    std::string root;      // what only the engine reads: preferences and keys
    std::string data;      // saves
    std::string cache;     // may be emptied between two runs
    std::string packaged;  // the content that the app came with; nobody writes there
    std::string gallery;   // the user's pictures
    std::string external;  // shared with other apps, and still there after an uninstallation
  };
  static const Folders& Where();
  // Everything that is written lies below `root`; without one, where the user's files of each kind belong.
  // Makes the folders, and opens the preferences. Throws std::runtime_error when another process has the same
  // ones: no two share them.
  static void SetFolders(const std::string& root, const std::string& packaged);

  // Ends the app after this frame. Every quit hook runs before anything is destroyed.
  static void Quit(int exitCode = 0);
  static bool Quitting();
  static int ExitCode();
  static void MoveToBackground();  // as if the user left the app

  static bool Paused();
  static Event<bool>& OnPaused();         // before the pause hooks of components
  static Event<>& OnMovedToBackground();  // for the window
  static void SetPaused(bool paused);     // tells everybody; preferences are saved
  static void SetFocused(bool focused);

  // The system runs short of memory: let go of what can be made again.
  static Event<>& OnLowMemory();

  // Opens a web page, or another app by its address, outside of this one. False when nothing can open it.
  static bool OpenAddress(const std::string& address);
  using Opener = bool (*)(const std::string& address);
  static void SetOpener(Opener opener);  // none: the desktop's
  static std::string Clipboard();
  static void SetClipboard(const std::string& text);

  static int SessionCount();  // 1 in the first run of an installation
  static void Reset();
};

}  // namespace engine
