/*
 * Lets a spider sway below the ceiling, watch the plant and flee upwards when a container is
 * shaken. OnStart notes its home and, in a nutrition scene, listens to the containers. A shake
 * just sets a timer and a speed; OnFrame works out place, thread and gaze from them.
 */
#include "modules/Greenvat/creatures/Spider.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/stations/nutrition/NutritionController.h"

using namespace engine;

namespace Greenvat {

void Spider::Fields(FieldVisitor& f) { f("body", body), f("thread", thread), f("ceiling", ceiling); }

void Spider::OnStart() {
  home_ = lookAtPos_ = Owner().Position();
  eyes_.Setup(body);
  auto* nutrition = dynamic_cast<NutritionController*>(SceneController::Instance());
  if (!nutrition) return;
  for (const Ref<ShakeableContainer>& container : nutrition->Containers())
    container->OnShake.Add(this, &Spider::Surprise);
}

void Spider::Surprise(float strength) {
  // A strength of 0.5 gives 2.8 seconds of fright at 6 times the speed; 0 still gives 0.8 seconds
  // at 2.
  const float strong = 4 * strength;
  surpriseTimer_ = 0.8f + strong;
  speed_ = 2 + 2 * strong;
  body->Jiggle(0.6f);
}

void Spider::OnFrame() {
  const float seconds = Time::DeltaTime();
  const bool isSurprised = (surpriseTimer_ -= seconds) > 0;
  if (!isSurprised) speed_ = 1;
  // A clock of its own: when the speed changes, the sway goes on from where it is and doesn't
  // leap.
  time_ += seconds * speed_;
  // Up it goes eight times as eagerly as it comes down.
  pulledUp_ = Lerp(pulledUp_, isSurprised ? 1 : 0, Clamp01(seconds * (isSurprised ? 12.0f : 1.5f)));
  const Vector3 place =
      home_ + Vector3(0.25f * std::sin(time_ * 0.9f), 0.5f * std::sin(time_ * 0.6f) + 2.2f * pulledUp_, 0);
  Owner().SetPosition(place);
  // The thread is one unit long, so its scale is its length: at a height of 12 under a ceiling of
  // 20 it is 8.
  thread->SetLocalScale({1, std::max(0.1f, ceiling - place.y), 1});
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  const Vector3 watched = isSurprised ? place + Vector3(0, 1, -5)
                          : plant     ? plant->GetBounds().center + Vector3(0, 1, 0)
                                      : place;
  lookAtPos_ = Lerp(lookAtPos_, watched, Clamp01(10 * seconds));
  if (isSurprised) eyes_.Surprise();
  eyes_.LookAt(lookAtPos_);
  eyes_.Tick(seconds);
}

}  // namespace Greenvat
