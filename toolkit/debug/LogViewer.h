#pragma once
// What is written to the log while it is there, each kind in its colour. A line that is touched is shown
// whole below. It opens by itself when something went wrong.
#include <deque>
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
    bool IsError() const { return kind != engine::LogKind::kLog && kind != engine::LogKind::kWarning; }
  };
  static void HandleLog(engine::LogKind kind, const std::string& text, const engine::Object* context);
  void DrawEntry(size_t index);
  void DrawSelected();

  std::mutex lock_;
  std::vector<LogEntry> new_;  // from any thread
  std::deque<LogEntry> entries_;
  size_t selected_ = 0;  // the newest, until one is touched
  bool open_ = false;
  engine::Vector2 scroll_;
};

}  // namespace Toolkit
