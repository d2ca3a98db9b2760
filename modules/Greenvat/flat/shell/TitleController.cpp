/*
 * Runs the title scene with its plants, its logo and its button. OnFrame leads through three
 * states: after the intro FadingIn becomes Idle and the button appears, Play turns Idle into
 * HidingGUI, and half a second later the way goes to the laboratory. inState_ starts again with
 * each state, while time_ runs on and moves the camera and the leaves. Touches go to the logo
 * first and then to the plants.
 */
#include "modules/Greenvat/flat/shell/TitleController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/character/CharacterVoice.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kIntro = 1.5f, kHideTime = 0.5f, kFarAway = 1.6f, kLeavesAside = 3.2f;
static constexpr int32_t kWho[] = {32, 57, 9, 34, 58};  // from left to right

void TitleController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Plants", m_Plants), f("m_Logo", m_Logo), f("m_PlayButton", m_PlayButton),
      f("m_LeavesLeft", m_LeavesLeft), f("m_LeavesRight", m_LeavesRight);
  f.Operation("Play", this, &TitleController::Play);
}

void TitleController::OnStart() {
  SceneController::OnStart();
  for (int32_t type : kWho) {
    // The number of plants so far is the index of the next one, so the five places run from -2 to
    // 2. The outer plants stand at x = -5.2 and 5.2, half a unit higher than the middle one.
    const float place = static_cast<float>(plants_.size()) - 2;
    PlantSaveData data;
    data.baseType = type;
    data.colorSetIndex = Species().BlueprintOf(type).colorSetIndex;
    data.breedAttributes = Species().BlueprintOf(type).breedAttributes;
    plants_.push_back(std::make_unique<PlantView>(Species(), data));
    plants_.back()->at = {place * 2.6f, -5.6f + 0.25f * std::abs(place)};
    plants_.back()->scale = 1.45f;
  }
}

void TitleController::Play() {
  // A press during the intro, or a second one, does nothing.
  if (state_ != State::Idle) return;
  state_ = State::HidingGUI;
  inState_ = 0;
  for (const auto& plant : plants_) plant->Animate(ReactionEnum::Surprised);
  logo_.Bump();
  m_PlayButton->Show(false);
  Sounds().Play("Select");
  Sounds().Play("Laugh", 1.2f);
}

void TitleController::OnFingerDown(const Finger& finger) {
  if (logo_.Press(finger.at)) return (void)Sounds().Play("Press", Random::Range(0.8f, 1.4f));
  for (const auto& plant : plants_) {
    if (!plant->Contains(finger.at)) continue;
    plant->Animate(Random::Value() < 0.5f ? ReactionEnum::Jump : ReactionEnum::Yummy);
    CharacterVoice(Sounds(), plant->Species(), plant->Pitch(), false).PlayVoice(VoiceEffect::UniqueCall);
    return;
  }
}

void TitleController::OnFingerHeld(const Finger& finger) {
  logo_.Move(finger.at);
  for (const auto& plant : plants_) plant->lookAt = finger.at;
}

void TitleController::OnFrame() {
  SceneController::OnFrame();
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  inState_ += seconds;
  if (state_ == State::FadingIn && time_ > kIntro) {
    state_ = State::Idle;
    inState_ = 0;
    m_PlayButton->Show(true);
  }
  // True only in the frame that passes 2.2 s, for example from 2.19 to 2.21, so the logo bumps
  // once for each time in Idle.
  if (state_ == State::Idle && inState_ - seconds < 2.2f && inState_ >= 2.2f) logo_.Bump();
  // This is called in each frame from now on. After a granted change TransitionTo returns at once;
  // after a refused one it tries again.
  if (state_ == State::HidingGUI && inState_ > kHideTime) TransitionTo("Lab");
  Live(seconds);
  FlyIn();
  Paint();
}

void TitleController::Live(float seconds) {
  logo_.Tick(seconds);
  if ((nextReaction_ -= seconds) < 0) {
    nextReaction_ = Random::Range(1.5f, 4.0f);
    PlantView& plant = *plants_[static_cast<size_t>(Random::Range(0, static_cast<int>(plants_.size())))];
    // While a finger is down, the plants look at it, and a random glance mustn't take their eyes
    // away.
    if (!IsTouched()) plant.lookAt = {Random::Range(-8.0f, 8.0f), Random::Range(-2.0f, 4.0f)};
    if (!plant.IsAnimating())
      plant.Animate(Random::Value() < 0.5f ? ReactionEnum::Idle : ReactionEnum::Hello);
  }
  for (const auto& plant : plants_) plant->Tick(seconds);
}

// Through leaves that go aside.
void TitleController::FlyIn() {
  const float way = EaseOut(Easing::kCubic, Clamp01(time_ / kIntro));
  // The view starts close, at 5 - 1.6 = 3.4, and ends at 5.
  ItsCamera().orthographicSize = 5 - kFarAway * (1 - way);
  // After the intro way stays 1, so the leaves rest 3.2 aside, at about -8.8 and 8.8, and only the
  // sine still moves them.
  const float aside = kLeavesAside * way + 0.06f * std::sin(time_ * 1.1f);
  for (SceneObject* leaves : {&*m_LeavesLeft, &*m_LeavesRight}) {
    Vector3 place = leaves->LocalPosition();
    place.x = leaves == &*m_LeavesLeft ? -5.6f - aside : 5.6f + aside;
    leaves->SetLocalPosition(place);
  }
}

void TitleController::Paint() {
  PlantPainter painter(*m_Plants);
  for (const auto& plant : plants_) plant->Paint(painter);
  painter.Show();
  PlantPainter letters(*m_Logo);
  logo_.Paint(letters);
  letters.Show();
}

}  // namespace Greenvat::Flat
