#include "modules/Hushwick/house/ClockBehaviour.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"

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
  int64_t now = Clock::UtcMilliseconds(), second = now / 1000 + Clock::UtcOffsetMinutes(now) * 60;
  if (second == curSecond_) return;
  curSecond_ = second;
  Turn(hours, static_cast<double>(second % 43200) / 43200);
  Turn(minutes, static_cast<double>(second % 3600) / 3600);
  Turn(seconds, static_cast<double>(second % 60) / 60);
  if (MyAudio) MyAudio->Play();
}

}  // namespace Hushwick
