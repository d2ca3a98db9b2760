/*
 * Slides the waiting rooms under the finger, sends a tapped animal to its treatment scene and lets
 * night fall once all are healed. The rooms' place and each animal's health live in statics of
 * Game_Controller, so they last from scene to scene. Each character enters itself there when it
 * starts, and the night routine reads those entries later. VirtualTouch::inputBusy holds back the
 * rooms' own motion while a choice or the night runs.
 */
#include "modules/Critterdoc/before/CharacterSelect.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/before/Game_Controller.h"

using namespace engine;

namespace Before {

void CharacterSelect_Camera::Fields(FieldVisitor& f) { f("backgroundSize", backgroundSize); }

// On a screen that is wider than all rooms they stand in its middle.
void CharacterSelect_Camera::Move(float way) {
  Ref<Camera> camera = Camera::Main();
  float half = camera->orthographicSize * camera->Aspect(), rooms = static_cast<float>(Owner().ChildCount());
  float first = backgroundSize / 2 - half, last = half + backgroundSize / 2 - rooms * backgroundSize;
  float& spot = Game_Controller::WaitingRoomCameraSpot;
  // Both ends are for the first room's middle: with 4 rooms of width 6 and half = 4 it may stand
  // from -17 to -1. With half = 13 the ends swap to -8 and -10, which std::clamp doesn't allow, so
  // it goes to -9.
  spot = last > first ? (first + last) / 2 : std::clamp(spot + way, last, first);
  for (int i = 0; i < Owner().ChildCount(); ++i)
    Owner().Child(i).SetLocalPosition({spot + static_cast<float>(i) * backgroundSize, 0, 0});
}

// A new game begins with a look along the rooms.
void CharacterSelect_Camera::OnStart() {
  isPanning_ = std::exchange(Game_Controller::newGameStarted, false);
  Move(isPanning_ ? -3 * backgroundSize : 0);
}

void CharacterSelect_Camera::OnTouchMove(const VTouch& touch) {
  Move(touch.deltaPosition.x);
  velocity_ = Lerp(velocity_, touch.deltaPosition.x / std::max(Time::DeltaTime(), 0.001f), 0.5f);
}
void CharacterSelect_Camera::OnFrame() {
  if (held_ || VirtualTouch::inputBusy) return;
  if (isPanning_) {
    float before = Game_Controller::WaitingRoomCameraSpot;
    // Heads for 0 without passing it: from -17 a frame of 0.02 seconds adds 0.51. Move stops the
    // spot at its right end, and a frame that changes nothing ends the look.
    Move(std::min(-before, std::max(-before, 1.f) * 1.5f * Time::DeltaTime()));
    isPanning_ = Game_Controller::WaitingRoomCameraSpot != before;
    return;
  }
  velocity_ *= std::exp(-4 * Time::DeltaTime());
  Move(velocity_ * Time::DeltaTime());
}

void CharacterSelect_Character::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("animal", animal), f("selectSound", selectSound);
}

void CharacterSelect_Character::ShowHealth() {
  // emplace leaves an earlier entry alone, so a healed animal stays healed.
  bool healed = Game_Controller::HealedAnimal.emplace(OwnerName(), false).first->second;
  animal->Play(healed ? "Idle" : "Sick");
  animal->ShowAilment(!healed);
}

// A longer way slides the rooms.
void CharacterSelect_Character::OnTouchFinish(const VTouch&) {
  if (movedAmount_ > 0.3f) return;
  VirtualTouch::inputBusy = true;
  Game_Controller::SelectedCharacter = OwnerName();
  animal->Play("Happy");
  animal->Hop();
  Play(selectSound);
  CallAfter(1, [this] { Game_Controller::SwitchScene("_Heal_" + OwnerName()); });
}

// --- Night

void CharacterSelect_Scene::Fields(FieldVisitor& f) {
  f("night", night), f("restart", restart), f("snore", snore), f("wakerKlocken", wakerKlocken);
  f.Operation("ResetAllTheThings", this, &CharacterSelect_Scene::ResetAllTheThings);
}

Routine CharacterSelect_Scene::WaitForNight() {
  co_await Seconds(1.5f);
  const auto& animals = Game_Controller::HealedAnimal;
  // An empty map would pass as all healed, so the characters must have entered themselves by now.
  if (!std::all_of(animals.begin(), animals.end(), [](const auto& one) { return one.second; })) co_return;
  VirtualTouch::inputBusy = true;
  for (const Ref<CharacterSelect_Character>& one : World::FindAll<CharacterSelect_Character>())
    one->Animal().Play("Sleepy");
  Play(snore);
  co_await ToneDown(0.6f);
  restart->Show(true);
}

Routine CharacterSelect_Scene::ToneDown(float alpha) {
  for (Color color = night->GetColor(); color.a != alpha; co_await NextFrame()) {
    color.a = MoveTowards(color.a, alpha, 0.5f * Time::DeltaTime());
    night->SetColor(color);
  }
}

void CharacterSelect_Scene::ResetAllTheThings() {
  restart->Show(false);
  // Must come before ShowHealth, which then enters each animal anew as not healed.
  Game_Controller::HealedAnimal.clear();
  for (const Ref<CharacterSelect_Character>& one : World::FindAll<CharacterSelect_Character>())
    one->ShowHealth();
  Play(wakerKlocken);
  StartRoutine(ToneDown(0));
  VirtualTouch::inputBusy = false;
}

}  // namespace Before
