#pragma once
// What is written to the log while it is there. It opens by itself when something went wrong.
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Toolkit {

class LogViewer : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void OnGui() override;

 private:
  struct LogEntry {
    engine::LogKind kind;
    std::string line;
  };
  static void HandleLog(engine::LogKind kind, const std::string& text, const engine::Object* context);

  std::mutex lock_;
  std::vector<LogEntry> new_;  // from any thread
  std::vector<LogEntry> entries_;
  bool open_ = false;
  engine::Vector2 scroll_;
};

}  // namespace Toolkit
