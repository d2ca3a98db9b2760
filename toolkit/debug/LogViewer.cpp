#include "toolkit/debug/LogViewer.h"

#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"

using namespace engine;

namespace Toolkit {

static constexpr size_t kMostEntries = 200;
static LogViewer* viewer = nullptr;
static Log::Handler before = nullptr;

void LogViewer::OnEnable() {
  StartGui();
  if (viewer) return;  // one is enough
  viewer = this;
  before = Log::SetHandler(&HandleLog);
}

void LogViewer::OnDisable() {
  if (viewer != this) return;
  Log::SetHandler(before);
  viewer = nullptr;
}

void LogViewer::HandleLog(LogKind kind, const std::string& text, const Object* context) {
  before(kind, text, context);
  std::lock_guard guard(viewer->lock_);
  viewer->new_.push_back({kind, Log::Line(kind, text, context)});
}

void LogViewer::OnFrame() {
  std::lock_guard guard(lock_);
  if (new_.empty()) return;
  for (LogEntry& entry : new_) {
    open_ = open_ || (entry.kind != LogKind::kLog && entry.kind != LogKind::kWarning);
    entries_.push_back(std::move(entry));
  }
  new_.clear();
  if (entries_.size() > kMostEntries) entries_.erase(entries_.begin(), entries_.end() - kMostEntries);
  scroll_.y = 1e6f;  // down to the newest
}

static Color ColorOf(LogKind kind) {
  if (kind == LogKind::kLog) return Color::White();
  return kind == LogKind::kWarning ? Color(1, 0.85f, 0.3f) : Color(1, 0.45f, 0.4f);
}

void LogViewer::OnGui() {
  float width = static_cast<float>(Screen::Width()) / Gui::Scale(),
        height = static_cast<float>(Screen::Height()) / Gui::Scale();
  Gui::BeginArea({10, height * 0.6f, width - 20, height * 0.4f - 10}, open_ ? &Gui::Skin().box : nullptr);
  open_ = Gui::Toggle(open_, "Log");
  if (open_) {
    scroll_ = Gui::BeginScroll(scroll_);
    for (const LogEntry& entry : entries_) {
      Gui::tint = ColorOf(entry.kind);
      Gui::Label(entry.line);
    }
    Gui::tint = Color::White();
    Gui::EndScroll();
  }
  Gui::EndArea();
}

}  // namespace Toolkit
