/*
 * Plays the poses of the title's ghost, and starts and stops a heartbeat sound on bus events.
 * OnStart must have loaded the pose lists before a pose can show; without the asset the slots stay
 * empty and no pose plays. AnimateIntroRoutine lasts as long as the entrance, so a caller can wait
 * for it, while the flights to the left and right first stop running routines.
 */
#include "modules/Hushwick/ghost/GhostIntroAnimatorContainer.h"

#include "engine/audio/AudioSource.h"
#include "engine/device/Device.h"
#include "modules/Hushwick/game/ModuleAssets.h"
#include "modules/Hushwick/ghost/AnimationLists.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

static constexpr int kSmallMemory = 383;  // MB: such a device gets fewer pictures

void GhostIntroAnimatorContainer::OnStart() {
  // Exactly 383 counts as small, 384 doesn't. The flag is shared, so the ghost of the rooms skips
  // its giggle too.
  if (Device::Facts().memoryMegabytes <= kSmallMemory) RoomsHandler::isLowMemoryDevice = true;
  auto poses = ModuleAssets::Load<AnimationListObject>(
      RoomsHandler::isLowMemoryDevice ? "GhostIntro_LowMem.asset" : "GhostIntro.asset");
  if (!poses) return;
  introAnimator_ = std::make_unique<AnimateQueued>(poses->animationList, &Owner());
  gaspoAnimator_ = std::make_unique<AnimateQueued>(poses->animationList0, &Owner());
  flyLeftAnimator_ = std::make_unique<AnimateQueued>(poses->animationList2, &Owner());
  flyRightAnimator_ = std::make_unique<AnimateQueued>(poses->animationList3, &Owner());
  gaspoAnimator2_ = std::make_unique<AnimateQueued>(poses->animationList4, &Owner());
}

float GhostIntroAnimatorContainer::Play(const Slot& pose) {
  if (!pose) return 0;
  pose->Animate(0);
  // A pose with nothing to play counts as 0 seconds, so the intro's wait is over at once.
  return pose->HasAnimationToPlay() ? pose->AnimationToPlayDuration() : 0;
}

void GhostIntroAnimatorContainer::Fly(const Slot& pose, int frame) {
  StopAllRoutines();
  if (pose) pose->Animate(frame);
}
void GhostIntroAnimatorContainer::AnimateLeftReversed() {
  StopAllRoutines();
  // Starts at the frame now reached, so a flight broken off halfway runs back from there.
  if (flyLeftAnimator_) flyLeftAnimator_->AnimateReversed(flyLeftAnimator_->CurrentFrame());
}

Routine GhostIntroAnimatorContainer::AnimateIntroRoutine() { co_await Seconds(Play(introAnimator_)); }

void HeartBeatContainer::OnEnable() {
  Listen(Events::StartHeartBeat, this, &HeartBeatContainer::StartHeartBeat);
  Listen(Events::StopHeartBeat, this, &HeartBeatContainer::StopHeartBeat);
}
void HeartBeatContainer::StartHeartBeat() {
  if (Ref<AudioSource> source = Get<AudioSource>()) source->Play();
}
void HeartBeatContainer::StopHeartBeat() {
  if (Ref<AudioSource> source = Get<AudioSource>()) source->Stop();
}

}  // namespace Hushwick
