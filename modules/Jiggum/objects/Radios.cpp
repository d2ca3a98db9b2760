/*
 * Makes radios hop in time and ties the music to them. A tapped radio hands its state to those on
 * the screen, and RadioManager::Update reads them back and fades the music in or out. What is on
 * the screen is judged by the rectangle of the last Update.
 */
#include "modules/Jiggum/objects/Radios.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/sounds/MusicManager.h"
#include "modules/Jiggum/world/Realm.h"

using namespace engine;

namespace Jiggum {

// Twice a second, all of them together.
void RadioObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  bounce_ =
      IsOn() ? JObjectHub::Get().RadioBounceCurve(static_cast<float>(std::fmod(2 * Time::Now(), 1))) : 0;
  turn_ = bounce_ * Random::Range(-1.0f, 1.0f);
}

void RadioObject::OnTap() {
  // The base has to run first, since the state after it is what the others get.
  JObjectView::OnTap();
  realm_->radios.SetAllRadiosInView(IsOn());
}
void RadioObject::MagicTrigger() {
  JObjectView::MagicTrigger();
  realm_->radios.SetAllRadiosInView(IsOn());
}
// This can only switch a radio on, while a released one takes over the last known state, on or
// off.
void RadioObject::OnUserCreated() { root_->ToggleOn |= realm_->radios.RadioOnScreenIsPlaying(); }
void RadioObject::OnReleasedInWorld() { root_->ToggleOn = realm_->radios.RadioOnScreenIsPlaying(); }

template <class Visit>
void RadioManager::VisitRadiosOnScreen(Visit&& visit) const {
  realm_.objects.VisitObjects([&](JellyObject& object) {
    if (object.Is(JObjectType::Radio) && view_.Overlaps(object.ColliderBounds())) visit(object);
  });
}

void RadioManager::SetAllRadiosInView(bool on) {
  VisitRadiosOnScreen([&](JellyObject& radio) { radio.ToggleOn = on; });
}

void RadioManager::Update(float seconds, const Rect& view) {
  view_ = view;
  isPlaying_ = isSilent_ = false;
  VisitRadiosOnScreen([&](const JellyObject& radio) { (radio.ToggleOn ? isPlaying_ : isSilent_) = true; });
  // Unless the fade is forced, no radio in view or one on among several means music; radios that
  // are all off mean silence.
  const bool isHushed = shouldFadeOutMusic_ || (isSilent_ && !isPlaying_);
  musicShare_ = MoveTowards(musicShare_, isHushed ? 0.0f : 1.0f, seconds / FadeTime);
  if (MusicManager* music = MusicManager::Instance())
    music->SetCurrentSourceVolume(music->Volume() * musicShare_);
}

}  // namespace Jiggum
