#pragma once
// A big head. The first touch wakes it; from then on its eyes, ears, nose, mouth, teeth, skull and brain are
// an instrument, for as many fingers as there are.
#include <array>

#include "engine/render/Renderer.h"
#include "modules/Creakhall/basement/BasementMonsterAnimation.h"
#include "modules/Creakhall/basement/Instruments.h"
#include "modules/Creakhall/basement/TeethPlayer.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "modules/Creakhall/sounds/AudioManager.h"

namespace Creakhall {

class BasementMonster : public Monster {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

  // The part that was taken last; none when nobody holds one.
  const InteractionInstrument* HeldPart() const {
    return _activeTouchInstruments.empty() ? nullptr : _activeTouchInstruments.back();
  }

  InteractionInstrumentSpin brain{{0, 1.95f}, 1.15f};
  InteractionInstrumentTopHead topHead{{0, 2.2f}, 1.6f, brain};
  InteractionInstrumentEye leftEye{{-1.25f, 0.05f}, 0.95f, {0, 1}, {}},
      rightEye{{1.25f, 0.05f}, 0.95f, {0, 1}, {}};
  InteractionInstrumentDrag leftEar{{-4.7f, 1.35f}, 0.95f, {-0.5f, 1}, {.touchDragMaxClamp = 1.9f}},
      rightEar{{4.7f, 1.35f}, 0.95f, {0.5f, 1}, {.touchDragMaxClamp = 1.9f}};
  InteractionInstrumentNose nose{
      {0, -0.78f}, 0.7f, {0, 1}, {.touchDragMaxClamp = 2.2f, .alwaysReturnToInitialPosition = true}};
  InteractionInstrumentDrag leftMouthSide{{-2.95f, -2.3f}, 0.55f, {-1, 0}, kMouthReach},
      rightMouthSide{{2.95f, -2.3f}, 0.55f, {1, 0}, kMouthReach};
  TeethPlayer teethPlayer;
  BasementMonsterAnimation animation;
  bool instrumentsAreActive = false;

 private:
  static constexpr InteractionInstrumentDrag::Reach kMouthReach{
      .repositionClamp = 0.5f, .touchDragMaxClamp = 0.6f, .axes = {1, 0}, .onlyOutwards = true};
  // In the order in which they lie over each other.
  std::array<InteractionInstrument*, 9> Instruments() {
    return {&nose,    &leftEye,  &rightEye, &leftMouthSide, &rightMouthSide,
            &leftEar, &rightEar, &brain,    &topHead};
  }
  Vector2 PlaceOf(const Toolkit::STTouch& touch) const;
  void OnTouch(const Toolkit::TouchList& touches);
  void TryWakeUpMonster(Toolkit::STTouch& touch);
  void TakeTouch(Toolkit::STTouch& touch);
  void Strike(Toolkit::STTouch& touch);
  void FollowInstruments();
  void FollowTeeth();
  InteractionInstrument* GetInteractionInstrument(Vector2 finger);
  void OnBeat();
  void OnStartSwitch(const TrackSwitcherBundle& next);
  void PlayTracks();
  void PlayMouth(float seconds);
  void ThrowNotes(Vector2 from);
  void Paint();

  engine::Ref<engine::MeshRenderer> canvas;
  std::vector<InteractionInstrument*> _activeTouchInstruments;
  std::vector<engine::Ref<Toolkit::STTouch>> _activeTeethTouches;
  struct FlyingNote {
    Vector2 at, speed;
    engine::Color color;
    float age = 0;
  };
  std::vector<FlyingNote> notes_;
  int grabbed_ = 0;  // how many parts so far: each plays the next note of a scale
  AudioManager::Source snoring_, stretching_;
  float stretch_ = 0;  // how loud the mouth squeaks
};

}  // namespace Creakhall
