/*
 * Wires up the monster's parts and turns fingers into play. OnTouch is the hub: while the monster
 * sleeps, a press only counts towards waking it; once it is awake, a new press goes to an
 * instrument, else a tooth, else the cave sprites. Instruments and teeth then stay on lists that
 * OnTouch follows until their finger lifts. instrumentsAreActive is set on waking and is also read
 * by the background.
 */
#include "modules/Creakhall/basement/BasementMonster.h"

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Tracking.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void BasementMonster::Fields(FieldVisitor& f) {
  Monster::Fields(f);
  f("monsterInteraction", monsterInteraction), f("monsterAnimation", monsterAnimation);
  f("monsterRendering", monsterRendering);
}

void BasementMonster::Init() {
  InitSubComponent(monsterBoneHookup);
  InitSubComponent(monsterInteraction);
  InitSubComponent(monsterAnimation);
  InitSubComponent(monsterRendering);
}

// --- Fingers

void BasementMonsterInteraction::Fields(FieldVisitor& f) {
  f("teethPlayer", teethPlayer), f("touchPriority", touchPriority), f("maxTouchDistance", maxTouchDistance);
  f("touchesBeforeActive", touchesBeforeActive), f("wakeUpCollider", wakeUpCollider);
  f("interactionInstruments", interactionInstruments);
}

void BasementMonsterInteraction::Setup() {
  Basement::Instance()->boneControlManager->InitBones();
  for (const Instrument& part : interactionInstruments) part->Initialize(*monster);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &BasementMonsterInteraction::OnTouch},
                                                     static_cast<int>(touchPriority));
}

void BasementMonsterInteraction::BrainReset() {
  for (const Instrument& part : interactionInstruments) part->BrainReset();
}

void BasementMonsterInteraction::OnTouch(const Toolkit::TouchList& touches) {
  if (LevelManager::Instance()->IsTransitioning()) return;
  // Measured anew on each call because the camera moves when the monster wakes; PlayNotesAt takes
  // its depth from it.
  InteractionInstrument::TouchDistance =
      Distance(trans->Position(), Game::Instance()->mainCamera->Owner().Position());
  for (STTouch* touch : touches) {
    if (touch->State != STTouchState::Press || touch->Used) continue;
    // The return leaves the other touches alone, so one call counts at most one press, and the
    // waking press isn't passed on to TakeTouch here.
    if (!instrumentsAreActive) return TryWakeUpMonster(*touch);
    TakeTouch(*touch);
  }
  FollowInstruments();
  FollowTeeth();
}

// No collider counts as a miss.
static bool Hits(const STTouch& touch, const Ref<Collider3D>& collider) {
  RaycastHit3D hit;
  return collider && collider->Raycast(touch.ToRay(), 100, hit);
}

void BasementMonsterInteraction::TryWakeUpMonster(const STTouch& touch) {
  if (!Hits(touch, wakeUpCollider)) return;
  // With touchesBeforeActive 3, two hits poke and grunt and the third wakes; 1 or less wakes at
  // once.
  if (--touchesBeforeActive > 0) {
    monster->monsterAnimation.Poke();
    AudioManager::PlayEffect(Sound(&BasementAudioHub::wakeupGrunt));
    return;
  }
  instrumentsAreActive = true;
  Game::RoomAs<Basement>()->basementCamera->Wakeup();
  monster->monsterRendering.SetSkinTintTarget(0, 1);
  monster->monsterAnimation.WakeUp();
  AudioManager::PlayEffect(Sound(&BasementAudioHub::wakeupScream));
  Tracking::OnMonsterWakeUp();
  Log::Info("[Basement] The monster is awake");
}

void BasementMonsterInteraction::TakeTouch(STTouch& touch) {
  if (const Instrument part = GetInteractionInstrument(touch)) {
    touch.Used = true;
    // Set before OnTouchStart, and dropped again by FollowInstruments once the finger lifts.
    part->touch = &touch;
    activeTouchInstruments_.push_back(part);
    part->OnTouchStart();
  } else if (teethPlayer->IsTouchingTooth(touch)) {
    touch.Used = true;
    activeTeethTouches_.push_back(&touch);
    Tracking::CatchTouches("Teeth");
  } else
    Game::RoomAs<Basement>()->spriteManager->AddActiveTouch(touch);
}

BasementMonsterInteraction::Instrument BasementMonsterInteraction::GetInteractionInstrument(
    const STTouch& touch) const {
  for (const Instrument& part : interactionInstruments)
    if (part->isAvailableForTouches && !part->IsHeld() && Hits(touch, part->col)) return part;
  // Direct hits win, in list order; only a press that hits no free part is matched by distance.
  return Nearest(touch);
}

// On the screen, when no tooth is nearer.
BasementMonsterInteraction::Instrument BasementMonsterInteraction::Nearest(const STTouch& touch) const {
  // Scaled to the range 0 to 1 to compare with viewport places: x 480 on a width of 1920 is 0.25.
  const Vector2 finger(touch.Position.x / static_cast<float>(Screen::Width()),
                       touch.Position.y / static_cast<float>(Screen::Height()));
  auto far = [&](const Vector3& place) {
    return Distance(finger, Game::Instance()->mainCamera->WorldToViewport(place).XY());
  };
  float least = maxTouchDistance;
  // A tooth at 0.1 lowers a limit of 0.2 to 0.1, so a part at 0.15 loses and TakeTouch goes on to
  // the teeth.
  for (const TeethPlayer::PlayableTooth& tooth : teethPlayer->Teeth())
    least = std::min(least, far(tooth.toothTransform->Position()));
  Instrument nearest;
  for (const Instrument& part : interactionInstruments) {
    if (!part->isAvailableForTouches || part->IsHeld() || !part->receiveTouchByDistance) continue;
    const float distance = far(part->Owner().Position());
    if (distance >= least) continue;
    least = distance;
    nearest = part;
  }
  return nearest;
}

void BasementMonsterInteraction::FollowInstruments() {
  // Backwards, so that erasing one entry doesn't shift those still to be visited.
  for (size_t i = activeTouchInstruments_.size(); i-- > 0;) {
    const Instrument part = activeTouchInstruments_[i];
    if (part->touch && part->touch->Ended()) {
      // Called before touch is cleared, so the part still has its finger here.
      part->OnTouchEnd();
      part->touch = nullptr;
    }
    if (part->touch)
      part->OnTouchUpdate();
    else
      activeTouchInstruments_.erase(activeTouchInstruments_.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void BasementMonsterInteraction::FollowTeeth() {
  std::erase_if(activeTeethTouches_, [this](const Ref<STTouch>& touch) {
    // A held finger tries its note on every call; a lifted one is taken off the teeth before it
    // leaves the list.
    touch->Ended() ? teethPlayer->TryRemoveTouchFromTeeth(*touch) : void(teethPlayer->TryPlayNote(*touch));
    return touch->Ended();
  });
}

void BasementMonsterInteraction::LateTick() {
  // Asked for each frame, with the last result handed back in; waking ends the asking.
  if (!instrumentsAreActive) snoring_ = AudioManager::PlayLoop(Sound(&BasementAudioHub::snoring), snoring_);
  for (const Instrument& part : interactionInstruments) part->FrameLateUpdate(Time::DeltaTime());
}

}  // namespace Creakhall
