/*
 * Measures a smoothed frame rate and its lowest value, and shows both in a window. The button in
 * DrawContent calls StartSampling, which resets the figures and starts the routine Sample; that
 * takes one reading a frame until the window is switched off or StopSampling ends it. They share
 * m_SamplingState, which decides what the window shows.
 */
#include "framework/debug/windows/FrameRateStatsWindow.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace MirelDebug {

// Each frame closes 2% of the gap: at an average of 60, one frame at 30 gives 59.4.
static constexpr float SAMPLING_SPEED = 0.02f;
static constexpr int MIN_SAMPLES = 100;

void FrameRateStatsWindow::OnStart() {
  constexpr float kWidth = 300, kHeight = 100;
  Register("Frame Rate Stats", {static_cast<float>(Screen::Width()) - kWidth,
                                static_cast<float>(Screen::Height()) - kHeight, kWidth, kHeight});
  if (!m_skin) m_skin = Resources::Load<GuiSkin>("MirelDebug/FrameRateStatsWindow");
}

int FrameRateStatsWindow::TargetFrameRate() const {
  int target = Time::TargetFrameRate();
  // -1 means that no target is set; 60 is reported then.
  return target == -1 ? 60 : target;
}

// --- Measuring

static float FramesPerSecondNow() { return 1 / std::max(Time::UnscaledDeltaTime(), 1e-6f); }

void FrameRateStatsWindow::StartSampling() {
  m_SamplingState = SamplingState::WarmingUp;
  m_SampledFramesCount = 0;
  // Starts at the current rate, so that the average need not climb from 0.
  m_AvgFPS = FramesPerSecondNow();
  m_MinFPS = std::numeric_limits<float>::infinity();
  StartRoutine(Sample());
}

void FrameRateStatsWindow::StopSampling() {
  StopAllRoutines();
  m_SamplingState = SamplingState::Done;
  // After a stop during the warm-up the minimum is still infinite, so the average takes its place.
  m_MinFPS = std::min(m_MinFPS, m_AvgFPS);
}

Routine FrameRateStatsWindow::Sample() {
  while (IsEnabled()) {
    co_await NextFrame();
    m_AvgFPS += (FramesPerSecondNow() - m_AvgFPS) * SAMPLING_SPEED;
    // The first 101 frames only feed the average; the 102nd is the first to count for the minimum.
    if (m_SampledFramesCount <= MIN_SAMPLES) {
      ++m_SampledFramesCount;
    } else {
      m_SamplingState = SamplingState::Sampling;
      m_MinFPS = std::min(m_MinFPS, m_AvgFPS);
    }
  }
  m_SamplingState = SamplingState::Done;
}

// --- The window

static void DrawRate(const char* label, float value) {
  Gui::Label(Format("{0}{1:0.0}", label, value));
  Gui::Space(1);
}

void FrameRateStatsWindow::DrawContent() {
  Gui::BeginVertical();
  Gui::FlexibleSpace();
  Gui::BeginHorizontal();
  DrawRate("Target:", static_cast<float>(TargetFrameRate()));
  if (HasSampled()) {
    DrawRate("Avg:", m_AvgFPS);
    DrawRate("Min:", m_MinFPS);
  }
  Gui::EndHorizontal();
  Gui::BeginHorizontal();
  if (Gui::Button(HasStarted() ? "Stop" : "Start")) HasStarted() ? StopSampling() : StartSampling();
  Gui::EndHorizontal();
  Gui::FlexibleSpace();
  Gui::EndVertical();
}

}  // namespace MirelDebug
