/*
 * Plays the button's clips and reports a finished press through OnBackButton. Activate starts the
 * intro and the Arm routine, which listens to the button only after a wait; Release or Deactivate
 * ends the listening until the next Activate. Once the blob has evolved, fliped_ stays set and the
 * flipped clips are used.
 */
#include "modules/Periodo/gui/BackButton.h"

#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/game/ExtensionMethods.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

static constexpr float HINT_LIMIT = 20;

void BackButton::Fields(FieldVisitor& f) {
  f("BlobEvoHintCondition", BlobEvoHintCondition), f("IsHomeButton", IsHomeButton);
}

void BackButton::OnStart() {
  AudioManager::PreLoad("backButton");
  btn_ = GetRequiredComponent<Button>(*this);
  anim_ = GetRequiredComponent<Animation>(*this);
  if (Ref<BlobController> blob = BlobController::Instance())
    blob->OnBlobEvo.Add(this, &BackButton::OnBlobEvo);
  LookForHint();
  // SetActive may have come before the start; then it only stored active_, and it takes effect
  // here.
  if (active_) Activate();
}

// Nothing of it went on while its object was off.
void BackButton::OnEnable() {
  SingleBehaviour::OnEnable();
  // At the first enabling the button isn't found yet, and OnStart activates it later.
  if (btn_ && active_) Activate();
}

void BackButton::LookForHint() {
  Ref<BlobController> blob = BlobController::Instance();
  showHint_ = blob && BlobEvoHintCondition != BlobEvoCondition::OFF &&
              !blob->GotEvolutionForCondition(BlobEvoHintCondition);
}

void BackButton::Play(const std::string& plain, const std::string& flipped) {
  anim_->Rewind(fliped_ ? flipped : plain);
  anim_->Play(fliped_ ? flipped : plain);
}
bool BackButton::IsComing(const std::string& clip) const {
  return anim_->IsPlaying(clip) && anim_->State(clip)->NormalizedTime() < 0.99f;
}

void BackButton::Activate() {
  pressed_ = false;
  pushBack_ = 0;
  Play("BackButtonIntro", "BackButtonFlipIntro");
  // The home button is there at once: its intro is set to the end.
  if (IsHomeButton) anim_->State("BackButtonIntro")->SetNormalizedTime(1);
  if (!IsHomeButton && !fliped_) StartRoutine(FlipAfterIntro());
  // The name lets Deactivate stop it; otherwise a button switched off during its intro would still
  // begin to listen.
  StartRoutine(Arm(), "Arm");
}

Routine BackButton::Arm() {
  if (IsHomeButton)
    co_await Seconds(1);
  else
    while (IsComing(fliped_ ? "BackButtonFlipIntro" : "BackButtonIntro")) co_await NextFrame();
  Listen(true);
  idle_ = true;
}

Routine BackButton::FlipAfterIntro() {
  while (IsComing("BackButtonIntro")) co_await NextFrame();
  // fliped_ is asked after the wait, because the blob may have evolved during the intro.
  if (fliped_) anim_->Play("BackButtonFlip");
}

void BackButton::OnBlobEvo(const Ref<BlobDescription>&) {
  const bool wasFliped = std::exchange(fliped_, true);
  if (active_ && !wasFliped) StartRoutine(FlipAfterIntro());
  LookForHint();
}

void BackButton::Listen(bool listen) {
  // Ending first keeps a second call from hearing each event twice.
  heard_.End();
  if (!listen) return;
  heard_.To(btn_->OnSTColliderButtonPress, this, &BackButton::Press);
  heard_.To(btn_->OnSTColliderButtonCancel, this, &BackButton::Cancel);
  heard_.To(btn_->OnSTColliderButtonRelease, this, &BackButton::Release);
}

void BackButton::Release(Button*, Toolkit::STTouch*) {
  Listen(false);
  pressed_ = idle_ = false;
  Play("BackButtonOutro", "BackButtonFlipOutro");
  AudioManager::Play("backButton");
  OnBackButton();
}

void BackButton::OnFrame() {
  hintTimer_ = showHint_ && idle_ ? hintTimer_ + Time::DeltaTime() : 0;
  if (hintTimer_ >= HINT_LIMIT) anim_->Play(fliped_ ? "BackButtonFlipHint" : "BackButtonHint");
}

void BackButton::OnLateFrame() {
  // Held, it closes 40% of the gap to -25 each frame: -10, -16, -19.6. Let go, it loses 5% a
  // frame, so it comes back more slowly.
  pushBack_ += pressed_ ? 0.4f * (-25 - pushBack_) : -0.05f * pushBack_;
  const Vector3 angles = Owner().LocalEulerAngles();
  if (std::abs(pushBack_) > 0.01f) Owner().SetLocalEulerAngles({angles.x, angles.y + pushBack_, angles.z});
}

void BackButton::SetActive(bool active) {
  if (active == active_) return;
  active_ = active;
  if (!btn_) return;
  active ? btn_->Enable() : btn_->Disable();
  active ? Activate() : Deactivate();
}

void BackButton::Deactivate() {
  StopRoutine("Arm");
  Listen(false);
  pressed_ = idle_ = false;
  pushBack_ = 0;
  Play("BackButtonDeactivate", "BackButtonFlippedDeactivate");
}

}  // namespace Periodo
