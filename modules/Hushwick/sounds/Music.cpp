/*
 * Plays or silences music by the family's setting, read again at the start and at each pause
 * event. The regular kind switches its source on and off outright. The menu kind also listens for
 * MusicStart and MusicStop and fades, with one FadeMusic routine at a time.
 */
#include "modules/Hushwick/sounds/Music.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "modules/Hushwick/Toy.h"
#include "modules/Hushwick/movement/Ease.h"
#include "toolkit/sound/MusicSwitch.h"

using namespace engine;

namespace Hushwick {

void RegularMusicContainer::OnEnable() {
  // UpdateShouldMusic is virtual, so for the menu music this same listener runs its override.
  heard_.To(PauseHandler::PauseEventCallback, this, &RegularMusicContainer::UpdateShouldMusic);
}
void RegularMusicContainer::OnDisable() {
  Container::OnDisable();
  heard_.End();
}

void RegularMusicContainer::ReadSetting() { shouldMusic = Toolkit::IsMusicOn(); }

void RegularMusicContainer::UpdateShouldMusic() {
  ReadSetting();
  Ref<AudioSource> source = Get<AudioSource>();
  if (!source) return;
  if (shouldMusic)
    source->Play();
  else
    source->Stop();
}

void MenuMusicContainer::OnEnable() {
  RegularMusicContainer::OnEnable();
  Listen(Events::MusicStart, this, &MenuMusicContainer::StartMusic);
  Listen(Events::MusicStop, this, &MenuMusicContainer::StopMusic);
}

void MenuMusicContainer::UpdateShouldMusic() {
  ReadSetting();
  if (shouldMusic)
    StartMusic(0.25f);
  else if (Ref<AudioSource> source = Get<AudioSource>())
    source->Stop();
}

void MenuMusicContainer::StartMusic(float seconds) {
  Ref<AudioSource> source = Get<AudioSource>();
  if (!shouldMusic || !source) return;
  // Ends a fade still under way, or two would set the volume in turn. A source that is playing
  // keeps its volume, and the new fade rises from there.
  StopAllRoutines();
  if (!source->IsPlaying()) {
    source->SetVolume(0);
    source->Play();
  }
  StartRoutine(FadeMusic(1, seconds));
}
void MenuMusicContainer::StopMusic(float seconds) {
  Ref<AudioSource> source = Get<AudioSource>();
  if (!shouldMusic || !source || !source->IsPlaying()) return;
  StopAllRoutines();
  StartRoutine(FadeMusic(0, seconds));
}

Routine MenuMusicContainer::FadeMusic(float volume, float seconds) {
  Ref<AudioSource> source = Get<AudioSource>();
  float start = source->Volume(), share = 0;
  // Going from 0.4 to 0, a share of 0.5 gives 0.2. At share 1 the sum is start minus start,
  // exactly 0, which the comparison below relies on.
  for (double begun = Time::Now(); share < 1; co_await NextFrame()) {
    share = EaseOutSince(begun, seconds);
    source->SetVolume(start + share * (volume - start));
  }
  if (source->Volume() == 0) source->Stop();
}

}  // namespace Hushwick
