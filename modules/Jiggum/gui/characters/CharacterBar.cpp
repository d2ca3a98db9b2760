/*
 * Slides a row of character buttons in and out, and the button that opens it the opposite way. A
 * press on the toggle goes to the GUI object, and CharacterBar::SetActive hands every button its
 * state and its own delay. Each button then glides by itself in Tick. A chosen button closes the
 * bar through the GUI and either selects its character here or switches to the realm where that
 * character is.
 */
#include "modules/Jiggum/gui/characters/CharacterBar.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kOneByOne = 0.15f, kToggleReturns = 0.3f;

// After its time, towards where it belongs.
static void Glide(SceneObject& object, float& delay, float target, float speed) {
  // The delay runs on below zero, so the gliding goes on until a new delay is set.
  delay -= Time::DeltaTime();
  if (delay > 0) return;
  Vector3 place = object.LocalPosition();
  // The clamp keeps a slow frame from overshooting. At speed 8 a frame of 0.05 s covers 0.4 of the
  // way, and one of 0.125 s or more lands on the target.
  place.y += (target - place.y) * Clamp01(Time::DeltaTime() * speed);
  object.SetLocalPosition(place);
}

// --- The three

void CharacterBarButton::Fields(FieldVisitor& f) {
  f("m_Character", m_Character), f("ActiveVerticalOffset", ActiveVerticalOffset);
  f("InactiveVerticalOffset", InactiveVerticalOffset);
}

void CharacterBarButton::Setup() {
  sphere_ = Sphere::BoundingSphereForGameObject(Owner());
  touchReceiver_ = std::make_shared<TouchReceiver>(
      GUI, TouchReceiver::TouchCondition(this, &CharacterBarButton::IsTouchedBy));
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
  targetY_ = InactiveVerticalOffset;
  // It starts at its hidden height without gliding there, in line with active_ being false.
  Owner().SetLocalPosition({Owner().LocalPosition().x, targetY_, Owner().LocalPosition().z});
}

bool CharacterBarButton::IsTouchedBy(const TiTouch& touch) {
  // active_ changes at once while the movement may still wait for its delay, so a button on its
  // way out takes no new touch.
  return active_ && sphere_.Contains(Owner(), GUICamera::PointOf(touch));
}

void CharacterBarButton::SetActive(bool active, float delay) {
  active_ = active;
  delay_ = delay;
  targetY_ = active ? ActiveVerticalOffset : InactiveVerticalOffset;
}

void CharacterBarButton::Tick() {
  Glide(Owner(), delay_, targetY_, 8);
  const float wiggle = button_->PullIsPressed() ? 5 * static_cast<float>(std::sin(10 * Time::Now())) : 0;
  // The angle is written every tick, so the button stands straight again as soon as it is no
  // longer pressed.
  Owner().SetLocalEulerAngles({0, 0, wiggle});
  if (button_->PullReleased()) Choose();
}

void CharacterBarButton::Choose() {
  Hub::Play(&Hub::CharacterSelected);
  Jellies::Gui()->SetCharacterBarActive(false);
  const JCharacterManager& characters = Jellies::CurrentWorld()->characters;
  // No controller in the current world means the character has to be sought elsewhere. Its stored
  // position and id then tell the realm switch where to go and whom to lead. m_Character is also
  // the index into Characters and must lie within it.
  if (JCharacterController* character = characters.GetCharacterController(m_Character))
    return Jellies::Gui()->OnCharacterSelected(character);
  Jellies::Instance()->SwitchRealm(
      {.position = characters.Characters[static_cast<size_t>(m_Character)].Position,
       .character = m_Character});
}

// --- What opens it

void CharacterBarToggleButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("ActiveVerticalOffset", ActiveVerticalOffset), f("InactiveVerticalOffset", InactiveVerticalOffset);
}
void CharacterBarToggleButton::Setup() {
  BaseButton::Setup();
  targetY_ = ActiveVerticalOffset;
}
void CharacterBarToggleButton::SetActive(bool active, float delay) {
  active_ = active;
  delay_ = delay;
  targetY_ = active ? ActiveVerticalOffset : InactiveVerticalOffset;
}
void CharacterBarToggleButton::PerformAction() {
  // A press is ignored while the row is open or the toggle is still waiting to come back.
  if (!active_) return;
  Hub::Play(&Hub::CharacterSelectButton);
  Jellies::Gui()->ToggleCharacterBar();
}
void CharacterBarToggleButton::Tick() {
  BaseButton::Tick();
  Glide(Owner(), delay_, targetY_, 5);
}

// --- The row

void CharacterBar::Fields(FieldVisitor& f) {
  f("BarButtons", BarButtons), f("ToggleButton", ToggleButton), f("m_Row", m_Row);
  f("Positioner", Positioner), f("ShiftOffsetX", ShiftOffsetX);
}

void CharacterBar::Setup() {
  Positioner.Place(Owner());
  TakePlaces();
  touchReceiver_ =
      std::make_shared<TouchReceiver>(GUI, TouchReceiver::TouchCondition(this, &CharacterBar::IsElsewhere));
  passthroughGesture_ = std::make_unique<PassthroughGesture>(touchReceiver_);
}
void CharacterBar::TakePlaces() {
  const Vector3 place = Owner().LocalPosition();
  // The hidden place is 4 above the shown one. Both come from the current position, so Positioner
  // has to place the bar first.
  hideLerp_.SetPositions(place, place + Vector3(0, 4, 0));
}
void CharacterBar::OnAspectRatioChange() {
  // The receiver exists only after Setup, so its absence means there is nothing to place again
  // yet.
  if (!touchReceiver_) return;
  Positioner.Place(Owner());
  TakePlaces();
  // Sets the same hidden state again without animation, so that the bar takes up its new places at
  // once.
  hideLerp_.SetHidden(hideLerp_.IsHidden(), false);
}

bool CharacterBar::IsElsewhere(const TiTouch& touch) {
  return active_ && !RectOf(TotalBounds(*m_Row)).Contains(GUICamera::PointOf(touch));
}

// A touch beside it closes it, and still reaches what lies there.
void CharacterBar::Tick() {
  if (passthroughGesture_->PullTouch()) Jellies::Gui()->SetCharacterBarActive(false);
  shift_ += ((shiftsLeft_ ? ShiftOffsetX : 0) - shift_) * Clamp01(Time::DeltaTime() * 6);
  m_Row->SetLocalPosition({shift_, 0, 0});
}

// One after the other, in another order each time.
void CharacterBar::SetActive(bool active) {
  // A repeated call with the same state ends here and doesn't restart the delays.
  if (std::exchange(active_, active) == active) return;
  std::vector<Ref<CharacterBarButton>> left = BarButtons;
  for (float delay = 0; !left.empty(); delay += kOneByOne) {
    const auto next = left.begin() + Random::Range(0, static_cast<int>(left.size()));
    (*next)->SetActive(active, delay);
    // Buttons are taken out of a copy, so each gets exactly one delay. With three of them these
    // are 0, 0.15 and 0.3 s.
    left.erase(next);
  }
  // The toggle leaves at once when the row opens, but waits 0.3 s before it returns.
  ToggleButton->SetActive(!active, active ? 0 : kToggleReturns);
}

}  // namespace Jiggum
