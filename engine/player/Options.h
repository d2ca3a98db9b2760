#pragma once
// The command line.
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct Options {
  int width = 0, height = 0;
  bool headless = false;
  bool fullScreen = false;
  bool help = false;
  std::string content;   // empty: what was built with the app
  std::string services;  // empty: the real ones
  std::string data;      // empty: the user's own folders
  std::string scene;     // empty: where the app begins
  std::string script;
  int scriptLine = 0;                                         // the script goes on after this one
  std::vector<std::pair<std::string, std::string>> settings;  // --set key=value

  // Throws std::invalid_argument, saying what is wrong.
  static Options Parse(int count, char** arguments);
  static std::string Help();
};

}  // namespace engine
