/*
 * Mixes three sources: world_ has the current clip, before_ the one fading out, and dance_ the
 * dance. Tick changes the clip first and moves the volumes afterwards, so a clip that takes over
 * at 0 starts to rise in the same call. Setup has to come first, since it hands over the sources
 * and takes the volume of world as the full level.
 */
#include "modules/Jiggum/sound/MusicManager.h"

#include "engine/device/Preferences.h"

using namespace engine;

namespace Jiggum {

static constexpr float kFade = 1, kHop = 0.7f;  // the dance goes on while a dancer is in the air
static constexpr float kSpace = 60, kSky = 14, kGround = -4;

void RealmMusic::Fields(FieldVisitor& f) {
  f("space", space), f("sky", sky), f("normal", normal), f("underground", underground);
}

const Ref<AudioClip>& RealmMusic::At(float height) const {
  // The bounds are exclusive: a height of 60 is still sky, 14 normal and -4 underground.
  return height > kSpace ? space : height > kSky ? sky : height > kGround ? normal : underground;
}

void MusicManager::Setup(const Ref<AudioSource>& world, const Ref<AudioSource>& before,
                         const Ref<AudioSource>& dance) {
  world_ = world;
  before_ = before;
  dance_ = dance;
  volume_ = world->Volume();
  ReadSetting();
}

void MusicManager::ReadSetting() {
  isEnabled_ = Preferences::GetInt("vlm_music_enabled", 0) != 0;
  if (isEnabled_) return;
  for (const Ref<AudioSource>& source : {world_, before_, dance_}) source->Stop();
}

// The new one takes over at the same place, so that all keep in step.
void MusicManager::ChangeTo(const Ref<AudioClip>& clip) {
  // While before_ is still fading, a change is refused; Tick asks again on each call, so it comes
  // later.
  if (!clip || (clip == world_->Clip() && world_->IsPlaying()) || before_->IsPlaying()) return;
  const int sample = world_->TimeSamples();
  if (world_->IsPlaying()) {
    before_->SetClip(world_->Clip());
    before_->SetTimeSamples(sample);
    before_->SetVolume(world_->Volume());
    before_->Play();
    world_->SetVolume(0);
  }
  world_->SetClip(clip);
  world_->SetTimeSamples(sample % std::max(1, clip->Samples()));
  world_->Play();
}

// It cuts in; the way back is soft.
void MusicManager::Dance(bool dances, float step) {
  if (dances && !dance_->IsPlaying()) {
    dance_->Play();
    dance_->SetVolume(volume_);
    world_->SetVolume(0);
  }
  dance_->SetVolume(MoveTowards(dance_->Volume(), dances ? volume_ : 0, step));
  if (!dances && dance_->Volume() <= 0) dance_->Stop();
}

void MusicManager::Tick(float seconds, const Ref<AudioClip>& wanted, bool hushed, bool wantsDance) {
  // Counted before the early return, so DanceTime moves on even with the music off.
  silentTime_ += seconds;
  if (!isEnabled_) return;
  sinceDance_ = wantsDance ? 0 : sinceDance_ + seconds;
  const bool dances = sinceDance_ < kHop && !hushed;
  // With a volume of 0.5 and 0.1 seconds the step is 0.05, so a full fade takes one second.
  const float step = volume_ * seconds / kFade;
  ChangeTo(wanted);
  Dance(dances, step);
  world_->SetVolume(MoveTowards(world_->Volume(), dances || hushed ? 0 : volume_, step));
  before_->SetVolume(MoveTowards(before_->Volume(), 0, step));
  if (before_->Volume() <= 0) before_->Stop();
}

}  // namespace Jiggum
