/*
 * Declares a UiButton with a set of glyphs, of which one is current. Its touch side overrides the
 * base's calls to add clips, colours and sounds, while two clocks drive the change of glyph in
 * Tick.
 */
#pragma once
// An arrow at the edge of the screen that leads to the neighbour. What it shows changes: it shrinks away, and
// the other one grows.
#include "engine/core/Routine.h"
#include "modules/Rollmira/stations/StationType.h"
#include "toolkit/buttons/UiButton.h"
#include "toolkit/sound/SABase.h"

namespace Rollmira {

class RoomArrowButton final : public Toolkit::UiButton {
 public:
  // One glyph and the type it stands for. SetArrowType looks entries up by that type.
  struct ButtonType {
    engine::Ref<engine::SceneObject> transform;
    StationNavigationButtonType buttonType = StationNavigationButtonType::None;
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("buttonType", buttonType); }
  };
  using UiButton::Press;
  using UiButton::Release;
  using UiButton::ReleaseOutside;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Press(bool playAnimation = false) override;
  void Release(bool playAnimation = false) override;
  void ReleaseOutside(bool playAnimation = false) override;
  void Show(bool skipAnimation) override;
  void Hide(bool skipAnimation) override;
  void OnIn() override;
  void OnOut() override;

  // Asking for the type already on show does nothing; otherwise the change takes place over the
  // following Ticks.
  void SetArrowType(StationNavigationButtonType type);
  void StayVisible() { visible = true; }  // after it was pressed

 private:
  using Effect = engine::Ref<Toolkit::SAEffect>;
  void Play(const char* clip, float fadeSeconds = 0.05f);
  void JumpToEnd();
  void PlaySound(const Effect& sound) const;
  void ChangeColor(const engine::Color& target, float duration);
  engine::Routine RunColor(engine::Color target, float duration);

  // Needs at least one entry, since the current one is read without a check; the first is taken as
  // current at the start.
  std::vector<ButtonType> buttons;
  Effect inSound, outSound, pressSound, appearSound;
  float pan = 0;
  engine::Color onColor{1, 1, 1, 1}, defaultColor_;
  engine::Ref<engine::SpriteRenderer> disc_;
  // The running fade, kept so that the next one can stop it.
  engine::Routine color_;
  const engine::Curve *disappearCurve_ = nullptr, *appearCurve_ = nullptr;
  // Below zero means not running. They take turns: the growing starts when the shrinking ends.
  float disappearTime_ = -1, appearTime_ = -1;
  engine::Vector3 disappearStart_;
  StationNavigationButtonType targetArrowType_ = StationNavigationButtonType::None;
  size_t currentArrowIndex_ = 0;
  const char* playingAnimation_ = nullptr;
};

}  // namespace Rollmira
