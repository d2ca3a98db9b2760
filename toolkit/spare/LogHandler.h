#pragma once
// What a report of a crash may tell beside the crash. Who wants to hear of each line of the log, too, sets a
// handler there (Log::SetHandler).
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"

namespace Toolkit {

class LogHandler {
 public:
  static std::string GetAdditionalAppData() {
    const engine::Scene* scene = engine::Scenes::Active();
    return engine::Format("Current scene: {0}\nTime spent in app: {1}\n\n", scene ? scene->name : "",
                          engine::Time::RealtimeSinceStartup());
  }
};

}  // namespace Toolkit
