#pragma once
// The machine's eyes. Each mood has its look, with a blink before it; they follow how the machine is set, and
// glance at the buttons when nobody has played for a while.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/shaping/ExtruderPart.h"

namespace Toolkit {
class LivingBody;
}

namespace Rollmira::MachineParts {

enum class PointOfInterestType { None, PressButton, InteractSettings };

struct PointOfInterest {
  PointOfInterestType pointOfInterestType = PointOfInterestType::None;
  engine::Vector2 lookAtOffset;
  std::vector<float> promptIntervals{6}, promptDurations{1};  // seconds
  size_t promptCount = 0;
  void Fields(engine::FieldVisitor& f);
  float GetInterval() const { return promptIntervals[promptCount]; }
  float GetPromptDuration() const {
    return promptDurations[std::min(promptCount, promptDurations.size() - 1)];
  }
  void IncreasePrompt() { promptCount = std::min(promptCount + 1, promptIntervals.size() - 1); }
};

class Eyes final : public ShapeMachineSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetState(State before, State state) override;
  void OnStationStart() override;
  void OnStationUpdate() override;
  void OpenEyes();  // the lights are on
  void Blink() { SetEyeState(blinkTimer_ >= 0 ? pendingStateAfterBlink_ : state_, true); }
  bool IsDoingPrompt() const { return promptTimer_ > 0; }

 private:
  // A setting that was changed is watched for a second.
  struct Watched {
    float before = 0, lerped = 0.8f, left = -1, delay = -1;
    bool Tick(float value, float pace);
    void Stop() { left = delay = -1; }
  };
  void SetEyeState(State state, bool blink);
  void ShowLook();
  void Open();
  void MovePupils();
  engine::Ref<Toolkit::LivingBody> figure;
  std::vector<PointOfInterest> pointsOfInterest;
  PointOfInterest* buttons_ = nullptr;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  std::vector<float> weights_;  // of its shapes
  State state_ = State::Sleeping, pendingState_ = State::Idle, pendingStateAfterBlink_ = State::Idle;
  Watched girth_, twist_;
  Vector3 pupils_;
  float openEyesTimer_ = -1, blinkTimer_ = -1, promptTimer_ = -1, lastPromptTime_ = 0, pupilScale_ = 1;
};

}  // namespace Rollmira::MachineParts
