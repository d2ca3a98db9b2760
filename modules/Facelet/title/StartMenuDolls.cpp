/*
 * Brings the start menu's dolls to life: dresses them over several frames, plays idle animations
 * at random intervals, and sways whatever carries CameraMovement. Dressing runs as a routine that
 * can be halted, resumed or started over, and draws from a list of characters nobody wears yet.
 * PrefabDelayedActivator stands apart and switches on one object at the end of a frame.
 */
#include "modules/Facelet/title/StartMenuDolls.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Facelet/paint/FaceStampPaint.h"
#include "modules/Facelet/sounds/Sounds.h"

using namespace engine;

namespace Facelet {

// --- AnimateCharacterStartMenu

void AnimateCharacterStartMenu::OnStart() {
  animControl_ = Get<AnimControl>();
  timeToNextIdle_ = Random::Range(0.2f, 1.2f);
}

void AnimateCharacterStartMenu::OnFrame() {
  // The pause counts down only while nothing plays, so it is measured from the end of the last
  // animation.
  if (animControl_->Rig().IsPlaying()) return;
  timeToNextIdle_ -= Time::DeltaTime();
  if (timeToNextIdle_ >= 0) return;
  animControl_->Play3D(Draw());
  timeToNextIdle_ = Random::Range(0.5f, 2.f);
}

Animation3D::Entry AnimateCharacterStartMenu::Draw() const {
  const std::vector<Animation3D::Entry> all = animControl_->Catalogue()->Set("StartMenu");
  // The bag is shared and holds only indices, so the dolls' StartMenu sets must match in length;
  // at() throws for a place that a shorter set lacks.
  std::vector<size_t>& bag = *idleAnimations_;
  if (bag.empty()) {
    bag.resize(all.size());
    std::iota(bag.begin(), bag.end(), size_t{0});
  }
  // With four places left the draw is among the first three, and erasing keeps the order, so the
  // last one stays behind. The max lets it be drawn once it is alone.
  auto next = bag.begin() + Random::Range(0, std::max(1, static_cast<int>(bag.size()) - 1));
  const size_t place = *next;
  bag.erase(next);
  return all.at(place);
}

// --- LoadCharacter_StartMenu

void LoadCharacter_StartMenu::Fields(FieldVisitor& f) {
  f("table", table), f("facePieces", facePieces), f("dolls", dolls), f("sound", sound);
  f.Operation("HiddenButtonClicked", this, &LoadCharacter_StartMenu::HiddenButtonClicked);
}

void LoadCharacter_StartMenu::OnStart() {
  // The area gets the camera that draws the owner's layer and no other: for layer 5 the mask must
  // be exactly 32.
  if (Ref<MirelTouch::TouchArea> hiddenButton = Get<MirelTouch::TouchArea>())
    for (Camera* camera : Camera::All())
      if (camera->cullingMask == 1u << Owner().Layer()) hiddenButton->Camera = camera;
  loading_ = StartRoutine(LoadCharacters(false));
}

// Hidden half-dressed, they go on from there.
void LoadCharacter_StartMenu::OnEnable() {
  // Starts the same routine again instead of a new one, so dolls already dressed keep their
  // characters.
  if (loading_ && !loading_.Done()) StartRoutine(loading_);
}

void LoadCharacter_StartMenu::OnTouchUp(MirelTouch::TouchArea& area, MirelTouch::Touch& touch) {
  if (touch.IsTap() && area.HitTest(touch)) HiddenButtonClicked();
}

void LoadCharacter_StartMenu::HiddenButtonClicked() {
  PlaySound(sound);
  // The earlier run has to end first, or two routines would dress the same dolls in turns.
  loading_.Stop();
  loading_ = StartRoutine(LoadCharacters(true));
}

// In small steps, which no frame notices.
Routine LoadCharacter_StartMenu::LoadCharacters(bool showcase) {
  for (const Ref<SceneObject>& doll : dolls) {
    if (!doll->ActiveSelf()) {
      doll->SetActive(true);
      co_await NextFrame();
    }
    // The exchange clears the flag, so only the first doll of a run can be the showcase.
    const StartCharacter character = TakeCharacter(std::exchange(showcase, false));
    Colour(*doll, character);
    co_await NextFrame();
    GiveFace(*doll, character.face, *facePieces);
    co_await NextFrame();
  }
}

StartCharacter LoadCharacter_StartMenu::TakeCharacter(bool showcase) {
  if (characters.empty()) characters = table->characters;
  // The showcase is the last character still left, which is the table's last one when the list has
  // just been filled.
  auto chosen = showcase ? characters.end() - 1
                         : characters.begin() + Random::Range(0, static_cast<int>(characters.size()));
  // Moved out before the erase, which destroys the element and leaves the iterator invalid.
  StartCharacter character = std::move(*chosen);
  characters.erase(chosen);
  return character;
}

// --- PrefabDelayedActivator

Routine PrefabDelayedActivator::ActivateAfterFrame() {
  co_await EndOfFrame();
  if (m_PrefabToDisplay) m_PrefabToDisplay->SetActive(true);
}

// --- CameraMovement

void CameraMovement::Fields(FieldVisitor& f) {
  f("m_MoveAmplitude", m_MoveAmplitude), f("m_MoveFrequency", m_MoveFrequency);
  f("m_RotationAmplitude", m_RotationAmplitude), f("m_RotationFrequency", m_RotationFrequency);
}

void CameraMovement::OnStart() {
  // OnFrame adds its offsets to this pose rather than to the current one, so the sway never drifts
  // away.
  initialPosition_ = Owner().LocalPosition();
  initialRotation_ = Owner().LocalEulerAngles();
}

void CameraMovement::OnFrame() {
  if (Display::IsSlow()) return;
  auto time = static_cast<float>(Time::Now());
  // With the defaults the position circles at a radius of 0.05 about once in 12.6 s, and the turn
  // swings one degree either way, since the amplitude is doubled.
  float way = time * m_MoveFrequency, turn = 2 * m_RotationAmplitude * std::cos(time * m_RotationFrequency);
  Owner().SetLocalPosition(initialPosition_ + Vector3(std::sin(way), std::cos(way), 0) * m_MoveAmplitude);
  Owner().SetLocalEulerAngles(initialRotation_ + Vector3(turn, turn, 0));
}

}  // namespace Facelet
