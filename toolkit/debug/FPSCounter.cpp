/*
 * Measures frame rate, fixed-step rate and heap use and shows them as four lines of text with an
 * optional graph. OnFrame counts frames and records each one's rate for the graph. Sample turns
 * the counts since the last sample into finished lines and resets them, so OnGui just draws what
 * is stored, however often it is called.
 */
#include "toolkit/debug/FPSCounter.h"

#include <malloc.h>

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Quality.h"
#include "engine/gui/Gui.h"

using namespace engine;

namespace Toolkit {

static constexpr size_t kGraphPoints = 99;

void FPSCounter::Fields(FieldVisitor& f) {
  f("startRect", startRect), f("frequency", frequency), f("nbDecimal", nbDecimal),
      f("updateColor", updateColor), f("drawsGraph", drawsGraph);
}

void FPSCounter::OnStart() {
  StartGui();
  since_ = Time::RealtimeSinceStartup();
  CallAfter(frequency, {this, &FPSCounter::Sample}, "Sample", frequency);
}

void FPSCounter::OnFrame() {
  ++frames_;
  // A frame without elapsed time is entered as 0 to avoid dividing by zero.
  graph_.push_back(Time::UnscaledDeltaTime() > 0 ? 1 / Time::UnscaledDeltaTime() : 0);
  // The oldest point goes first, so the graph moves left and holds 99 at most.
  if (graph_.size() > kGraphPoints) graph_.erase(graph_.begin());
}

FPSCounter::Line FPSCounter::ForRate(double rate, const char* unit) const {
  // From 30 up it is green, above 10 red, and at 10 or less yellow. With updateColor off it stays
  // white.
  Color color = !updateColor ? Color::White()
                : rate >= 30 ? Color(0, 1, 0)
                : rate > 10  ? Color(1, 0, 0)
                             : Color(1, 0.92f, 0.016f);
  // The number of decimals is put into the format itself: 1 gives "{0:F1}".
  return {Format("{0:F" + std::to_string(Clamp(nbDecimal, 0, 10)) + "}", rate) + unit, color};
}

void FPSCounter::Sample() {
  // The exchange reads the old start and sets the new one in one go. The lower bound keeps the
  // divisions below from meeting zero.
  double now = Time::RealtimeSinceStartup(), seconds = std::max(now - std::exchange(since_, now), 1e-6);
  Line frames = ForRate(frames_ / seconds, " FPS ");
  // The average time of a frame: 30 frames in 0.5 s are 60 FPS and 16.7 ms.
  frames.text += Format("{0:F1} ms", 1000 * seconds / std::max(frames_, 1));
  Line steps = ForRate(steps_ / seconds, " Fixed Q: ");
  steps.text += std::to_string(Quality::Level());
  const struct mallinfo2 heap = mallinfo2();
  // Blocks in use on the heap plus those that malloc mapped separately, in units of a million
  // bytes.
  const double used = static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6,
               total = used + static_cast<double>(Device::FreeMemory()) / 1e6;  // all that it could have
  // With 800 MB used and 200 free the total is 1000, and 800 is above 750, so both memory lines
  // turn red.
  const Color memory = used > 0.75 * total ? Color(1, 0, 0) : Color(0, 1, 0);
  lines_ = {frames,
            steps,
            {Format("Mem Used: {0:F0}MB", used), memory},
            {Format("Mem Total: {0:F0}MB", total), memory}};
  frames_ = steps_ = 0;
}

void FPSCounter::OnGui() {
  Rect place = startRect;
  Gui::Box({place.x - 5, place.y - 5, place.width + 30, place.height * 4 + (drawsGraph ? 75.f : 10.f)}, "");
  for (const Line& line : lines_) {
    Gui::tint = line.color;
    Gui::Label(place, line.text);
    place.y += place.height;
  }
  Gui::tint = Color(1, 1, 1, 0.6f);
  for (size_t i = 0; drawsGraph && i < graph_.size(); ++i) {
    // Rates are cut off at 120 and halved, so 60 FPS is a bar 30 high and none exceeds the 60 set
    // aside for the graph.
    float height = std::min(graph_[i], 120.0f) / 2;
    Gui::Picture({place.x + static_cast<float>(i) * 2, place.y + 60 - height, 1, height}, nullptr);
  }
  // The tint is shared by whatever is drawn next, so it is put back.
  Gui::tint = Color::White();
}

}  // namespace Toolkit
