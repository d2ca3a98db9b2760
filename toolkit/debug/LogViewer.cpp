#include "toolkit/debug/LogViewer.h"

#include <algorithm>
#include <atomic>

#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"

using namespace engine;

namespace Toolkit {

static constexpr size_t kMostEntries = 200;

// --- From any thread

static std::vector<LogViewer*>& Viewers() {
  static auto& viewers = *new std::vector<LogViewer*>;
  return viewers;
}
static std::mutex& ViewersLock() {
  static auto& lock = *new std::mutex;
  return lock;
}
static std::atomic<Log::Handler> before = nullptr;

void LogViewer::OnEnable() {
  StartGui();
  std::unique_lock guard(ViewersLock());
  Viewers().push_back(this);
  bool isFirst = Viewers().size() == 1;
  guard.unlock();  // somebody may be writing a line
  if (isFirst) before = Log::SetHandler(&HandleLog);
}

void LogViewer::OnDisable() {
  std::unique_lock guard(ViewersLock());
  std::erase(Viewers(), this);
  bool wasLast = Viewers().empty();
  guard.unlock();
  if (wasLast) Log::SetHandler(before);
}

void LogViewer::HandleLog(LogKind kind, const std::string& text, const Object* context) {
  if (Log::Handler next = before) next(kind, text, context);
  std::lock_guard guard(ViewersLock());
  for (LogViewer* viewer : Viewers()) {
    std::lock_guard own(viewer->lock_);
    viewer->new_.push_back({kind, Log::Line(kind, text, context)});
  }
}

// --- On the main thread

void LogViewer::OnFrame() {
  std::lock_guard guard(lock_);
  if (new_.empty()) return;
  for (LogEntry& entry : new_) {
    open_ = open_ || entry.IsError();
    entries_.push_back(std::move(entry));
  }
  new_.clear();
  while (entries_.size() > kMostEntries) entries_.pop_front();
  selected_ = entries_.size() - 1;
  scroll_.y = 1e6f;  // down to the newest
}

static Color ColorOf(LogKind kind) {
  if (kind == LogKind::kLog) return Color::White();
  return kind == LogKind::kWarning ? Color(1, 0.85f, 0.3f) : Color(1, 0.45f, 0.4f);
}

void LogViewer::DrawEntry(size_t index) {
  const LogEntry& entry = entries_[index];
  Gui::tint = ColorOf(entry.kind);
  GuiStyle style = entry.IsError() || index == selected_ ? Gui::Skin().box : Gui::Skin().label;
  style.alignment = TextAnchor::kMiddleLeft;
  style.wordWrap = false;  // a style that wraps must outlive the frame
  if (Gui::Button(entry.line.substr(0, entry.line.find('\n')), {}, &style)) selected_ = index;
}

void LogViewer::DrawSelected() {
  Gui::tint = Color::White();
  if (selected_ >= entries_.size()) return;
  std::string text;
  for (const std::string& line : Split(entries_[selected_].line, '\n'))
    text += (text.empty() ? "• " : "\n• ") + line;
  Gui::Label(text);
}

void LogViewer::OnGui() {
  float width = static_cast<float>(Screen::Width()) / Gui::Scale(),
        height = static_cast<float>(Screen::Height()) / Gui::Scale();
  Gui::BeginArea({10, height * 0.6f, width - 20, height * 0.4f - 10}, open_ ? &Gui::Skin().box : nullptr);
  open_ = Gui::Toggle(open_, "Log");
  if (open_) {
    scroll_ = Gui::BeginScroll(scroll_);
    for (size_t i = 0; i < entries_.size(); ++i) DrawEntry(i);
    Gui::EndScroll();
    DrawSelected();
  }
  Gui::EndArea();
}

}  // namespace Toolkit
