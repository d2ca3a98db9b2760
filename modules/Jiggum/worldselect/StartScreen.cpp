/*
 * Animates the letters of the title and runs the button that opens a world from a photo. Show,
 * Hide and Bounce only write a new animation into each letter; Tick plays it, fades the stars and
 * moves the pupils. Setup has to store the places of the letters first, since the animations run
 * over that list.
 */
#include "modules/Jiggum/worldselect/StartScreen.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Jiggum/photo/BlockCode.h"
#include "modules/Jiggum/world/PremadeWorld.h"
#include "modules/Jiggum/worldselect/WorldSelect.h"

using namespace engine;

namespace Jiggum {

static constexpr std::array<float, 6> kComing{0.2f, 0.4f, 0.25f, 0.35f, 0.65f, 0.55f},
    kGoing{0, 0.1f, 0, 0.1f, 0.2f, 0.1f};
static constexpr float kBetweenBounces = 5, kBetweenLooks = 3, kFarLook = 0.05f, kSmallest = 0.3f;
static const std::string kCounter = "CounterPhotoImportButtonShown";

void StartScreen::Fields(FieldVisitor& f) {
  f("m_Logo", m_Logo), f("m_Stars", m_Stars), f("m_Letters", m_Letters), f("m_Pupils", m_Pupils);
  f("FadeInCurve", FadeInCurve), f("BounceCurve", BounceCurve), f("logoSizeCurve", logoSizeCurve);
}

void StartScreen::Setup() {
  for (const Ref<SceneObject>& letter : m_Letters) {
    // The resting place is kept because Tick adds the bounce to it; added to the current position,
    // the bounces would pile up.
    letters_.push_back({.place = letter->LocalPosition()});
    letter->SetActive(false);
  }
  OnAspectRatioChange();
}
void StartScreen::OnAspectRatioChange() {
  m_Logo->SetLocalScale(
      logoSizeCurve(static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height())));
}

void StartScreen::Animate(float from, float to, float duration, const std::array<float, 6>& waits,
                          bool bounces) {
  // Time starts again at 0, so an animation still under way is dropped. The waits repeat after
  // six: the letter at index 6 waits as long as the first.
  for (size_t i = 0; i < letters_.size(); ++i)
    letters_[i] = {letters_[i].place, from, to, 0, waits[i % waits.size()], duration, bounces};
}
void StartScreen::Show() {
  // Does nothing while the logo is shown. The flag begins as true, so the first call lets the
  // letters in.
  if (!std::exchange(logoHidden_, false)) return;
  Animate(kSmallest, 1, 0.75f, kComing, true);
  eyeTimer_ = bounceTimer_ = 0;
}
void StartScreen::Hide() {
  if (std::exchange(logoHidden_, true)) return;
  // The target 0.1 lies below kSmallest, so Tick switches a letter off once it has shrunk to 0.3.
  Animate(1, 0.1f, 0.175f, kGoing, false);
}
void StartScreen::Bounce() {
  // From 1 to 1 the size stays, and only BounceCurve moves the letters.
  if (!logoHidden_) Animate(1, 1, 0.75f, kComing, true);
}

void StartScreen::Tick() {
  const float seconds = Time::DeltaTime();
  for (size_t i = 0; i < letters_.size(); ++i) {
    Letter& letter = letters_[i];
    letter.time += seconds;
    // Stays 0 until the wait is over. With a wait of 0.4 and a duration of 0.75, a letter is
    // halfway at 0.775 seconds.
    const float time = Clamp01((letter.time - letter.wait) / letter.duration),
                scale = Lerp(letter.from, letter.to, Clamp01(FadeInCurve(time)));
    // Exactly kSmallest still counts as hidden, so a letter that comes in isn't seen while its
    // curve gives 0.
    m_Letters[i]->SetActive(scale > kSmallest);
    m_Letters[i]->SetLocalScale(scale);
    m_Letters[i]->SetLocalPosition(letter.place + Vector3(0, letter.bounces ? BounceCurve(time) : 0, 0));
  }
  // A full fade takes half a second.
  stars_ = MoveTowards(stars_, logoHidden_ ? 0.0f : 1.0f, seconds * 2);
  m_Stars->SetColor({1, 1, 1, stars_});
  LookAround();
  if ((bounceTimer_ += seconds) < kBetweenBounces) return;
  bounceTimer_ = 0;
  Bounce();
}

void StartScreen::LookAround() {
  if ((eyeTimer_ += Time::DeltaTime()) >= kBetweenLooks) {
    eyeTimer_ = 0;
    look_ = Random::InsideCircle() * kFarLook;
  }
  // Each frame covers a share of the way that is left, so the pupils slow down as they arrive. The
  // clamp keeps a long frame from overshooting, and z stays as it was.
  for (const Ref<SceneObject>& pupil : m_Pupils)
    pupil->SetLocalPosition(Lerp(pupil->LocalPosition(), Vector3(look_, pupil->LocalPosition().z),
                                 Clamp01(Time::DeltaTime() * 9)));
}

// --- The present

void PhotoImportTutorialButton::Fields(FieldVisitor& f) {
  BaseButton::Fields(f);
  f("m_World", m_World), f("m_Picture", m_Picture), f("m_PlayButton", m_PlayButton);
}

void PhotoImportTutorialButton::Setup() {
  BaseButton::Setup();
  // The two buttons exclude each other: this one shows only after the tutorial and before its
  // first use.
  const bool waits = GameState::HasShownTutorial() && GameState::GetCounterValue(kCounter) == 0;
  Owner().SetActive(waits);
  m_PlayButton->SetActive(!waits);
}

void PhotoImportTutorialButton::LateTick() {
  const float pulse = 0.06f * static_cast<float>(std::sin(5 * Time::Now()));
  Owner().SetLocalScale(Owner().LocalScale() + Vector3(pulse, pulse, 0));
}

void PhotoImportTutorialButton::PerformAction() {
  GameState::IncrementCounter(kCounter);
  const Ref<Texture> photo = MakeAsset<Texture>(BlockCode::kPhoto, BlockCode::kPhoto, Color32(255, 247, 236));
  // The picture fills the last rows of the photo, cut at its width; the rest keeps the fill
  // colour. It must not be higher than kPhoto, or the first rows would get a negative y.
  for (int y = 0; y < m_Picture->Height(); ++y)
    for (int x = 0; x < std::min(m_Picture->Width(), BlockCode::kPhoto); ++x)
      photo->SetPixel(x, BlockCode::kPhoto - m_Picture->Height() + y, m_Picture->Pixel(x, y));
  BlockCode::Draw(*photo, m_World->Area().Write());
  photo->Apply();
  GameState::PrepareLatestWorldWithPhoto(photo);
  WorldSelect::Instance()->Controller().GotoGame(0);
}

}  // namespace Jiggum
