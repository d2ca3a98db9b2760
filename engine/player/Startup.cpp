/*
 * Keeps one list of functions per stage and calls them in the order they were added.
 */
#include "engine/player/Startup.h"

#include <algorithm>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

static std::vector<Startup::Function>& Functions(Stage stage) {
  static std::vector<Startup::Function> functions[static_cast<int>(Stage::kCount)];
  return functions[static_cast<int>(stage)];
}

void Startup::Add(Stage stage, Function function) {
  auto& functions = Functions(stage);
  if (std::find(functions.begin(), functions.end(), function) == functions.end())
    functions.push_back(function);
}

void Startup::Run(Stage stage) {
  // Goes through a copy, so a function may add others to its own stage; those are not called in
  // this run.
  for (Function function : std::vector(Functions(stage))) {
    try {
      function();
    } catch (...) {
      ReportException(nullptr);
    }
  }
}

}  // namespace engine
