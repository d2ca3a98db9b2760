#pragma once
// Runs an app: the window, the start-up stages, one frame after the other, the orderly end.
#include <string>
#include <vector>

#include "engine/device/Application.h"
#include "engine/player/Startup.h"

namespace engine {

struct App {
  Application::Identity identity;
  // Adds the app's classes, its start-up functions and what finds its scenes. It runs before everything else.
  void (*start)() = nullptr;
  std::string firstScene;  // "Project/Scenes/Bootstrap"
  std::string icon;        // of the window, as Resources has it
  float soundLevel = 1;    // how much louder the whole mix is played
};

// What main() does. Gives the process's exit code: 0, what the app quit with, 1 when a play script failed, 2
// for a wrong command line.
int Play(int argc, char** argv, const App& app);
// The same with a command line that a program makes; its own name comes first.
int Play(std::vector<std::string> words, const App& app);

}  // namespace engine
