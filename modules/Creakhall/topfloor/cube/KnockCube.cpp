#include "modules/Creakhall/topfloor/cube/KnockCube.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

bool Message::HasPattern(const Message& other) const {
  static constexpr float kMostOff = 0.25f, kMeanOff = 0.15f;  // seconds
  const size_t count = other.timeStamps.size();
  if (timeStamps.size() < count) return false;
  const size_t more = timeStamps.size() - count;
  float sum = 0;
  for (size_t i = 0; i + 1 < count; ++i) {
    const float off = std::abs((other.timeStamps[i + 1] - other.timeStamps[i]) -
                               (timeStamps[i + 1 + more] - timeStamps[i + more]));
    if (off > kMostOff || (sum += off) > kMeanOff * static_cast<float>(count)) return false;
  }
  return true;
}

void TopFloorKnockCube::OnActivated() {
  answered_ = 0;
  doorShown_ = antennaShown_ = 0;
  lid->SetLocalRotation({});
  TopFloor::Here().cubeFoodManager->ResetObjects();
  Go(State::Charging);
}

void TopFloorKnockCube::Go(State state) {
  state_ = state;
  time_ = 0;
  beeps_ = 0;
  if (state == State::PlayerKnocking) answer_.timeStamps.clear();
}

void TopFloorKnockCube::OnTouchStart(STTouch& touch) {
  if (touch.Used || !IsNear(touch, graphicsPivot->Position() + Vector3(0, 0.9f, 0), 1.7f)) return;
  touch.Used = true;
  sinceKnock_ = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_playerKnockEffect), &touch);
  if (state_ != State::PlayerKnocking) return;
  answer_.timeStamps.push_back(time_);
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->knockParticles, door->Position());
}

void TopFloorKnockCube::Beep() {
  ++beeps_;
  sinceBeep_ = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messageBeepEffect));
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->patternAppearParticles, ball->Position());
}

void TopFloorKnockCube::ActiveTick() {
  static constexpr float kCharge = 2.2f, kIntro = 0.7f, kOutro = 0.8f, kThinks = 1.3f, kRests = 1.2f,
                         kPause = 1.6f;  // seconds
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  Move(seconds);
  switch (state_) {
    case State::Charging:
      source_ = AudioManager::PlayLoop(CubeSound(&Fx::knockCube_receivingMessageLoop), source_, 0.0f,
                                       Clamp01(time_), 0.8f + 0.4f * time_ / kCharge);
      if (time_ < kCharge) return;
      AudioManager::PlayEffect(CubeSound(&Fx::knockCube_newMessageNotificationEffect));
      return Go(State::Playback);
    case State::Playback:
      if (beeps_ < Current().timeStamps.size()) {
        if (time_ > kIntro + Current().timeStamps[beeps_]) Beep();
      } else if (time_ > kIntro + kOutro + Current().timeStamps.back()) {
        Go(State::PlayerKnocking);
      }
      return;
    case State::PlayerKnocking:
      if (!answer_.timeStamps.empty() &&
          time_ - answer_.timeStamps.back() > (answer_.HasPattern(Current()) ? 0.5f : kPause))
        Go(State::Deciding);
      return;
    case State::Deciding:
      source_ = AudioManager::PlayLoop(CubeSound(&Fx::knockCube_processingPlayerPatternLoop), source_);
      if (time_ > kThinks) Decide();
      return;
    case State::Decided:
      if (time_ < kRests) return;
      if (answered_ < messages.size()) return Go(State::Charging);
      return Open();
    case State::Opening:
      return;
  }
}

// The right number of knocks will do.
void TopFloorKnockCube::Decide() {
  correct_ = answer_.IsSimilarTo(Current()) || answer_.HasPattern(Current());
  Log::Info(correct_ ? "[Attic] The answer is right" : "[Attic] The answer is wrong");
  AudioManager::PlayEffect(correct_ ? CubeSound(&Fx::knockCube_correctPatternEffect)
                                    : CubeSound(&Fx::knockCube_incorrectPatternEffect));
  if (correct_) {
    ++answered_;
    PlayConfettiAt(ball->Position());
  }
  Go(State::Decided);
}

void TopFloorKnockCube::Open() {
  Go(State::Opening);
  TopFloorFoodManager& food = *TopFloor::Here().cubeFoodManager;
  food.ShowFood();
  for (const Ref<TopFloorFoodBase>& piece : food.food)
    piece->Owner().SetPosition(graphicsPivot->Position() + Vector3(0, 1.4f, 0));
  food.PutFoodOnPlates();
  PlayConfettiAt(graphicsPivot->Position() + Vector3(0, 1.6f, 0));
  TopFloor::Here().travellersManager->ReactionObject();
}

void TopFloorKnockCube::Move(float seconds) {
  sinceKnock_ += seconds;
  sinceBeep_ += seconds;
  const bool listens = state_ == State::PlayerKnocking;
  doorShown_ = MoveTowards(doorShown_, listens ? 1 : 0, 4 * seconds);
  antennaShown_ = MoveTowards(antennaShown_,
                              listens || state_ == State::Opening ? 0
                              : state_ == State::Charging         ? time_ / 2.2f
                                                                  : 1,
                              3 * seconds);
  const float bump = knock_(sinceKnock_),
              thinks = state_ == State::Deciding ? 0.05f * std::sin(time_ * 22) : 0,
              charges = state_ == State::Charging ? 0.02f * std::sin(time_ * time_ * 14) : 0;
  const float no = state_ == State::Decided && !correct_
                       ? 14 * std::sin(time_ * 20) * std::max(0.0f, 1 - 1.5f * time_)
                       : 0,
              yes = state_ == State::Decided && correct_
                        ? 0.5f * std::abs(std::sin(time_ * 9)) * std::max(0.0f, 1 - time_)
                        : 0;
  const float squash = bump + thinks + charges;
  graphicsPivot->SetLocalScale({1 - squash, 1 + squash, 1 - squash});
  graphicsPivot->SetLocalPosition({0, yes, 0});
  graphicsPivot->SetLocalEulerAngles({0, no, 0});
  door->SetLocalPosition({0, 0.78f, -0.86f - 0.14f * doorShown_});
  door->SetLocalEulerAngles({0, listens ? doorSwing_(sinceKnock_) : 0, 0});
  door->SetLocalScale({0.75f + 0.25f * doorShown_, 0.75f + 0.25f * doorShown_, 1});
  antenna->SetLocalScale({1, std::max(0.01f, antennaShown_), 1});
  antenna->SetLocalEulerAngles({0, time_ * 90, 0});
  ball->SetLocalScale(antennaShown_ * (1 + pulse_(sinceBeep_)));
  ball->SetPosition(antenna->TransformPoint({0, 0.95f, 0}));
  lid->SetLocalEulerAngles({state_ == State::Opening ? -100 * SmoothStep(0, 0.25f, time_) : 0, 0, 0});
}

}  // namespace Creakhall
