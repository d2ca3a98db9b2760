/*
 * Lets a figure of the current customer peek out at one station, watch the food and duck when its
 * head is pressed. Tick flips between up and down on a timer and eases the height; OnTouch cuts a
 * peek short through the same timer. Away from its station it is put down at once.
 */
#include "modules/Rollmira/customers/Peeker.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"

using namespace engine;

namespace Rollmira {

void Peeker::Setup() {
  home_ = Owner().LocalPosition();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &Peeker::OnTouch}, STTouchPriority::ACCESSORY);
}

void Peeker::OnTouch(const Toolkit::TouchList& touches) {
  // Less than half raised, it can't be pressed.
  if (up_ < 0.5f || TheGame().stationManager->station != station) return;
  const Camera& camera = *TheGame().cameraManager->mainCamera;
  for (Toolkit::STTouch* touch : touches) {
    Vector3 head = camera.WorldToScreen(Owner().TransformPoint({0, 2.6f, 0}));
    // Measured on the screen: at a height of 1000 pixels, a press within 90 of the head counts.
    float reach = 0.09f * static_cast<float>(camera.PixelHeight());
    if (touch->Used || touch->State != Toolkit::STTouchState::Press ||
        Distance(head.XY(), touch->Position) > reach)
      continue;
    touch->Used = true;
    peeks_ = false;
    // Down for 1.5 seconds; then Tick flips it up again.
    untilChange_ = 1.5f;
    Get<AudioSource>()->Play();
  }
}

void Peeker::Tick() {
  if (TheGame().stationManager->station != station) {
    up_ = 0;
    peeks_ = false;
    // Set anew in each tick spent elsewhere, so it waits about 1.5 seconds after the station is
    // reached.
    untilChange_ = 1.5f;
  }
  untilChange_ -= Time::DeltaTime();
  if (untilChange_ < 0) {
    peeks_ = !peeks_;
    untilChange_ = peeks_ ? Random::Range(7.f, 14.f) : Random::Range(2.f, 4.f);
    const Ref<Character>& guest = TheGame().characterManager->GetActiveCharacter();
    // IDs start at 1 and figures at 0: Character_B is 2 and shows figure 1. Without a guest the
    // first figure is used.
    int active = guest ? static_cast<int>(guest->characterID) - 1 : 0;
    for (size_t i = 0; i < figures.size(); ++i) figures[i]->Owner().SetActive(static_cast<int>(i) == active);
  }
  // Ducks three times as fast as it rises.
  up_ = Lerp(up_, peeks_ ? 1 : 0, (peeks_ ? 4 : 12) * Time::DeltaTime());
  // home_ is the raised place: at 0.25 up, three quarters of the hidden offset remain.
  Owner().SetLocalPosition(home_ + hidden * (1 - up_));
  Ref<Food> food = TheGame().foodManager->GetLastInteractedFood();
  for (const Ref<Toolkit::LivingBody>& figure : figures)
    if (figure->Owner().IsActive())
      figure->LookAt(food ? food->Owner().Position()
                          : TheGame().cameraManager->mainCamera->Owner().Position());
}

}  // namespace Rollmira
