/*
 * Runs a button press as a chain of states across ticks. PerformAction sets triggered_, Tick waits
 * until the button's sound has ended, and isVideoVisible_ then lets the next Tick start the
 * player. While the player runs, ShowPicture gives the screen its sprite, and OnEnd leads to
 * StopTheVideo, which undoes it all.
 */
#include "modules/Jiggum/gui/buttons/TriggerVideoButton.h"

#include "engine/content/Resources.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Jiggum {

void TriggerVideoButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_VideoPlayer", m_VideoPlayer), f("m_MainTheme", m_MainTheme), f("height", height);
}

void TriggerVideoButton::Setup() {
  BaseButton::Setup();
  if (m_VideoPlayer) m_VideoPlayer->OnEnd.Add(this, &TriggerVideoButton::StopTheVideo);
}

void TriggerVideoButton::Tick() {
  if (triggered_) {
    const auto& audio = Toolkit::VezaraVeved::Instance();
    // Returning here also holds back BaseButton::Tick while the sound lasts.
    if (audio && audio->IsEffectPlaying(onButtonPressedSoundPlayId_)) return;
    triggered_ = false;
    isVideoVisible_ = true;
    Time::SetTimeScale(1);
    Resources::ReleaseUnused();
    return;
  }
  if (!isVideoVisible_ || !m_VideoPlayer) return BaseButton::Tick();
  if (m_VideoPlayer->IsPlaying()) return ShowPicture();
  m_VideoPlayer->Owner().SetActive(true);
  m_VideoPlayer->Play();
  MuteMainTheme(true);
}

void TriggerVideoButton::ShowPicture() {
  SpriteRenderer& screen = *m_VideoPlayer->Get<SpriteRenderer>();
  // The sprite is made once, when a picture first exists. A picture 720 high with height 4 passes
  // 180 as its scale.
  if (const Ref<Texture>& picture = m_VideoPlayer->Picture(); picture && !screen.GetSprite())
    screen.SetSprite(MakeAsset<Sprite>(picture, Rect(), Vector2(0.5f, 0.5f),
                                       static_cast<float>(picture->Height()) / height));
}

void TriggerVideoButton::StopTheVideo() {
  // Both flags fall before the null test, so the button resets even without a player.
  triggered_ = isVideoVisible_ = false;
  if (!m_VideoPlayer) return;
  m_VideoPlayer->Stop();
  m_VideoPlayer->Get<SpriteRenderer>()->SetSprite(nullptr);
  m_VideoPlayer->Owner().SetActive(false);
  MuteMainTheme(false);
  if (TouchInputSystem::system) TouchInputSystem::system->Reactivate();
}

void TriggerVideoButton::MuteMainTheme(bool mute) {
  if (!m_MainTheme) return;
  for (const Ref<AudioSource>& source : m_MainTheme->GetAll<AudioSource>()) source->SetMute(mute);
}

}  // namespace Jiggum
