#include "modules/Jiggum/sound/MusicManager.h"

using namespace engine;

namespace Jiggum {

static constexpr float kFade = 1, kHop = 0.7f;  // the dance goes on while a dancer is in the air

void MusicManager::Setup(const Ref<AudioSource>& world, const Ref<AudioSource>& dance) {
  world_ = world, dance_ = dance;
  volume_ = world->Volume();
}

// The dance cuts in; the way back is soft.
void MusicManager::Tick(float seconds, bool hushed, bool wantsDance) {
  sinceDance_ = wantsDance ? 0 : sinceDance_ + seconds;
  const bool dances = sinceDance_ < kHop && !hushed;
  const float step = volume_ * seconds / kFade;
  if (dances && !dance_->IsPlaying()) {
    dance_->Play();
    dance_->SetVolume(volume_), world_->SetVolume(0);
  }
  dance_->SetVolume(MoveTowards(dance_->Volume(), dances ? volume_ : 0, step));
  world_->SetVolume(MoveTowards(world_->Volume(), dances || hushed ? 0 : volume_, step));
  if (!dances && dance_->Volume() <= 0) dance_->Stop();
}

}  // namespace Jiggum
