/*
 * Runs the title's entrance, idle play and exit, and the button that starts a world from a photo.
 * Show and Hide flip logoHidden_ and give the letters, stars and logo new courses; Tick moves them
 * all from those courses, so nothing else has to follow an animation through. Setup has to come
 * first, as it records the places and sizes at rest that later frames are computed from. The photo
 * button decides in its own Setup whether it or the play button is active, and a press builds the
 * photo and hands it to GameState before the game is entered.
 */
#include "modules/Jiggum/title/StartScreen.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Jiggum/photo/BlockCode.h"
#include "modules/Jiggum/photo/TextureBlitter.h"
#include "modules/Jiggum/title/WorldSelect.h"
#include "modules/Jiggum/world/PremadeWorld.h"

using namespace engine;

namespace Jiggum {

// Seconds that the letters wait before they move. Animate takes them modulo six, so a seventh
// letter would wait 0.2 s like the first.
static constexpr std::array<float, 6> kComing{0.2f, 0.4f, 0.25f, 0.35f, 0.65f, 0.55f},
    kGoing{0, 0.1f, 0, 0.1f, 0.2f, 0.1f};
// The first two are seconds. A letter at kSmallest or below is switched off, and kGone is the
// share of its size at which the hidden LogoVorna ends.
static constexpr float kBetweenBounces = 5, kBetweenLooks = 3, kSmallest = 0.3f, kGone = 0.95f;
static const std::string kCounter = "CounterPhotoImportButtonShown";

void StartScreen::Fields(FieldVisitor& f) {
  f("StarQuad", StarQuad), f("Logo", Logo), f("LogoVorna", LogoVorna), f("m_Letters", m_Letters);
  f("Background", Background), f("PlayButton", PlayButton_), f("PhotoTutorialButton", PhotoTutorialButton);
  f("FadeInCurve", FadeInCurve), f("BounceCurve", BounceCurve), f("logoSizeCurve", logoSizeCurve);
  f("playbuttonSizeCurve", playbuttonSizeCurve), f("maxScale", maxScale), f("minScale", minScale);
  f("eyeAnimation", eyeAnimation), f("eyeAnimationNames", eyeAnimationNames);
}

void StartScreen::Setup() {
  OnAspectRatioChange();
  vornaOrgScale_ = LogoVorna->LocalScale();
  for (int i = 0; i < LogoVorna->ChildCount(); ++i) partScales_.push_back(LogoVorna->Child(i).LocalScale().x);
  // A new Letter goes from 0 to 0, which keeps it switched off in MoveLetters until Show gives it
  // a course.
  for (const Ref<SceneObject>& letter : m_Letters) {
    letters_.push_back({.place = letter->LocalPosition()});
    letter->SetActive(false);
  }
}

void StartScreen::OnAspectRatioChange() {
  const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()),
              height = ScreenAlign::Frustum(*Camera::Main()).height;
  Logo->SetLocalScale(logoSizeCurve(aspect));
  Logo->SetLocalPosition({0, 0.133f * height, 0});
  // In a view 10 high this is 2.3 below the middle. Both buttons share the place, as one of them
  // is inactive.
  const Vector3 button{0, -0.25f * height + 0.2f, 0};
  PlayButton_->SetScale(playbuttonSizeCurve(aspect));
  PlayButton_->Owner().SetLocalPosition(button);
  PhotoTutorialButton->SetScale(1.2f);
  PhotoTutorialButton->Owner().SetLocalPosition(button);
  // Up to an aspect of 1.5 it has maxScale, from 2.7 on minScale; 2.1 lies halfway.
  Background->SetLocalScale(Lerp(maxScale, minScale, Clamp01((aspect - 1.5f) / 1.2f)));
}

// --- It comes and goes

void StartScreen::Animate(float from, float to, float duration, const std::array<float, 6>& waits,
                          bool bounces) {
  // The new course has its time at 0, so a letter still under way starts over, but its place at
  // rest is kept.
  for (size_t i = 0; i < letters_.size(); ++i)
    letters_[i] = {letters_[i].place, {waits[i % waits.size()], duration}, from, to, bounces};
}
void StartScreen::Show() {
  // A second Show in a row must not restart the entrance.
  if (!std::exchange(logoHidden_, false)) return;
  stars_ = {0.3f, 0.5f};
  logo_ = {0.66f, 0.9f};
  Animate(kSmallest, 1, 0.75f, kComing, true);
  eyeTimer_ = bounceTimer_ = 0;
}
void StartScreen::Hide() {
  if (std::exchange(logoHidden_, true)) return;
  stars_ = {0, 0.5f};
  logo_ = {0, 0.2f};
  // They are switched off before they reach 0.1: the scale falls to 0.3 when the curve is at about
  // 0.78.
  Animate(1, 0.1f, 0.175f, kGoing, false);
}
void StartScreen::Bounce() {
  // From 1 to 1 the size stays as it is, and BounceCurve alone moves the letter.
  if (!logoHidden_) Animate(1, 1, 0.75f, kComing, true);
}

void StartScreen::MoveLetters() {
  for (size_t i = 0; i < letters_.size(); ++i) {
    Letter& letter = letters_[i];
    letter.course.time += Time::DeltaTime();
    const float share = letter.course.Share(),
                scale = Lerp(letter.from, letter.to, Clamp01(FadeInCurve(share)));
    // Show starts at exactly kSmallest, so a letter stays unseen while it waits, as long as the
    // curve gives 0 there.
    m_Letters[i]->SetActive(scale > kSmallest);
    m_Letters[i]->SetLocalScale(scale);
    m_Letters[i]->SetLocalPosition(letter.place + Vector3(0, letter.bounces ? BounceCurve(share) : 0, 0));
  }
}

// Part by part.
void StartScreen::MoveLogo() {
  stars_.time += Time::DeltaTime();
  logo_.time += Time::DeltaTime();
  // Both courses run from 0 to 1 in either direction; logoHidden_ says whether that means coming
  // or going.
  const float stars = FadeInCurve(stars_.Share()), logo = FadeInCurve(logo_.Share());
  StarQuad->SetColor({1, 1, 1, logoHidden_ ? 1 - stars : stars});
  LogoVorna->SetLocalScale(vornaOrgScale_ * Lerp(kGone, 1, logoHidden_ ? 1 - logo : logo));
  for (int i = 0; i < LogoVorna->ChildCount(); ++i) {
    // Later parts are ahead by a tenth each: when logo is 0, part 5 is at 0.5 and so at 0.875 of
    // its size.
    const float share = Clamp01(logo + static_cast<float>(i) / 10);
    SceneObject& part = LogoVorna->Child(i);
    // Taken from the size stored in Setup, not from the present one, or the factors would pile up
    // from frame to frame.
    part.SetLocalScale(partScales_[static_cast<size_t>(i)] *
                       (logoHidden_ ? 1 - 0.75f * share : 0.75f + 0.25f * share));
    part.Get<SpriteRenderer>()->SetColor({1, 1, 1, Clamp01(logoHidden_ ? 1 - logo : 2 * logo)});
  }
}

void StartScreen::Tick() {
  MoveLetters();
  MoveLogo();
  if ((eyeTimer_ += Time::DeltaTime()) >= kBetweenLooks && !eyeAnimationNames.empty()) {
    eyeTimer_ = 0;
    eyeAnimation->Play(
        eyeAnimationNames[static_cast<size_t>(Random::Range(0, static_cast<int>(eyeAnimationNames.size())))]);
  }
  // The timer also runs while the title is hidden; Bounce does nothing then.
  if ((bounceTimer_ += Time::DeltaTime()) < kBetweenBounces) return;
  bounceTimer_ = 0;
  Bounce();
}

// --- The present

void PhotoImportTutorialButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_World", m_World), f("m_Picture", m_Picture), f("SaltImage", SaltImage),
      f("m_PlayButton", m_PlayButton);
}

void PhotoImportTutorialButton::Setup() {
  BaseButton::Setup();
  const bool waits = GameState::HasShownTutorial() && GameState::GetCounterValue(kCounter) == 0;
  Owner().SetActive(waits);
  m_PlayButton->SetActive(!waits);
}

void PhotoImportTutorialButton::LateTick() {
  // One swing takes about 1.26 s, 2 pi over 5, and adds or takes at most 0.1.
  const float pulse = 0.1f * static_cast<float>(std::sin(5 * Time::Now()));
  Owner().SetLocalScale(Owner().LocalScale() + Vector3(pulse, pulse, 0));
}

void PhotoImportTutorialButton::PerformAction() {
  // From now on the counter isn't 0, so the next Setup shows the play button instead.
  GameState::IncrementCounter(kCounter);
  const Ref<Texture> photo = MakeAsset<Texture>(BlockCode::kPhoto, BlockCode::kPhoto, Color32(255, 247, 236));
  // A square of one colour; the picture is laid against its far edge in y, and the code is drawn
  // after it.
  TextureBlitter::Blit(*photo, *m_Picture, 0, BlockCode::kPhoto - m_Picture->Height(), false);
  BlockCode::Draw(*photo, m_World->Area().Write(Salt::FromImage(*SaltImage)));
  GameState::PrepareLatestWorldWithPhoto(photo);
  WorldSelect::Instance()->Controller().GotoGame(0);
}

}  // namespace Jiggum
