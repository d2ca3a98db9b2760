/*
 * Declares a window that samples the frame rate, with its state and results open to other code. A
 * run moves the state from WarmingUp to Sampling to Done, and HasStarted and HasSampled derive
 * from it what the window offers. Disabling the component stops the sampling.
 */
#pragma once
// How many frames a second there are: over a while, after a warm-up.
#include <limits>
#include <string>
#include <vector>

#include "framework/debug/windows/DebugWindow.h"

namespace MirelDebug {

class FrameRateStatsWindow : public DebugWindow {
 public:
  enum class SamplingState { Unavailable, WarmingUp, Sampling, Done };
  void Fields(engine::FieldVisitor& f) override { f("m_skin", m_skin); }
  void OnStart() override;
  void OnDisable() override { StopSampling(); }

  void StartSampling();
  void StopSampling();
  SamplingState State() const { return m_SamplingState; }
  bool HasStarted() const {
    return m_SamplingState == SamplingState::WarmingUp || m_SamplingState == SamplingState::Sampling;
  }
  // Done still counts, so the last figures stay readable. WarmingUp does not, as there is no
  // minimum yet.
  bool HasSampled() const {
    return m_SamplingState == SamplingState::Sampling || m_SamplingState == SamplingState::Done;
  }
  int TargetFrameRate() const;
  float AvgFPS() const { return m_AvgFPS; }
  float MinFPS() const { return m_MinFPS; }

 protected:
  std::string Caption() const override { return "FPS Stats: " + engine::NameOf(m_SamplingState); }
  void DrawContent() override;
  engine::Ref<engine::GuiSkin> OwnSkin() const override { return m_skin; }

 private:
  engine::Routine Sample();
  engine::Ref<engine::GuiSkin> m_skin;
  SamplingState m_SamplingState = SamplingState::Unavailable;
  int m_SampledFramesCount = 0;
  // The minimum starts at infinity, so that the first comparison takes the average.
  float m_AvgFPS = 0, m_MinFPS = std::numeric_limits<float>::infinity();
};

}  // namespace MirelDebug
