#include "modules/Hushwick/house/ClockBehaviour.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "toolkit/values/TimeOfDay.h"

using namespace engine;

namespace Hushwick {

void ClockBehaviour::Fields(FieldVisitor& f) {
  f("hours", hours), f("minutes", minutes), f("seconds", seconds);
}
void ClockBehaviour::OnStart() { MyAudio = GetBelow<AudioSource>(); }

static void Turn(const Ref<SceneObject>& hand, double share) {
  if (hand) hand->SetLocalRotation(Quaternion::Euler(0, 0, static_cast<float>(-360 * share)));
}

void ClockBehaviour::OnFrame() {
  const int second = Toolkit::SecondOfDay();
  if (second == curSecond_) return;
  curSecond_ = second;
  Turn(hours, second % 43200 / 43200.0);
  Turn(minutes, second % 3600 / 3600.0);
  Turn(seconds, second % 60 / 60.0);
  if (MyAudio) MyAudio->Play();
}

}  // namespace Hushwick
