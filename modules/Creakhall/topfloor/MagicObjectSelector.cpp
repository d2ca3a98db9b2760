#include "modules/Creakhall/topfloor/MagicObjectSelector.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/house/Entry.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/lobby/Lobby.h"
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouchState;

namespace Creakhall {

void TopFloorMagicObjectSelector::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("idlePivot", idlePivot), f("ring", ring);
  f("touchCollider", touchCollider), f("options", options);
  f("rotationSensibility", rotationSensibility), f("indexSensibility", indexSensibility);
  f("idleRotationSpeed", idleRotationSpeed);
}

void TopFloorMagicObjectSelector::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorMagicObjectSelector::OnTouch},
                                                     STTouchPriority::PLAYER + 10);
  GameController::CallOnExit(&TopFloorMagicObjectSelector::ForgetVisit);
  restScale_ = graphicsPivot->LocalScale();
  auto last = std::ranges::find_if(options, [](const MagicObjectOption& option) {
    return option.targetMagicObject->magicObjectType == _lastSelectedMagicObject;
  });
  const int start = Random::Range(0, Count()), unsolved = NextUnsolved(start);
  Offer(last != options.end() ? static_cast<int>(last - options.begin()) : unsolved >= 0 ? unsolved : start);
}

int TopFloorMagicObjectSelector::NextUnsolved(int from) const {
  for (int i = 0; i < Count(); ++i)
    if (!options[static_cast<size_t>((from + i) % Count())].IsCompleted()) return (from + i) % Count();
  return -1;
}

// At once, without a change of shape.
void TopFloorMagicObjectSelector::Offer(int option) {
  currentIndex = option;
  index = (static_cast<float>(option) + 0.5f) / static_cast<float>(Count());
  for (int i = 0; i < Count(); ++i) options[static_cast<size_t>(i)].weight = i == option;
  _lastSelectedMagicObject = Current().targetMagicObject->magicObjectType;
  ringShown_ = ringWanted_ = Current().IsCompleted();
  touchReleasedTimer = Current().IsCompleted() ? 1 : 2;
  MorphShapes(0);
}

void TopFloorMagicObjectSelector::LateSetup() {
  for (const MagicObjectOption& option : options) option.targetMagicObject->Owner().SetActive(false);
  if (std::exchange(*Lobby::hasVisitedLobby, false) || _showIntro)
    TopFloor::Here().enterRoomRitual->StartIntroRitual();
  else
    TopFloor::Here().enterRoomRitual->SkipIntroRitual();
}

void TopFloorMagicObjectSelector::FinishIntroRitual() {
  _showIntro = false;
  state_ = State::Selecting;
}

Ref<TopFloorMagicObject> TopFloorMagicObjectSelector::GetSelectedObject() const {
  return state_ == State::GoingDown || state_ == State::Playing ? Current().targetMagicObject
                                                                : Ref<TopFloorMagicObject>();
}

// --- Fingers

bool TopFloorMagicObjectSelector::IsInterestedInTouch(const STTouch& touch) const {
  const Bounds bounds = touchCollider->GetBounds();
  const Vector3 table = TopFloor::Table().Position();
  return bounds.SqrDistance(TouchAtZ(touch, bounds.center.z)) < 1 ||
         Distance(TouchAtZ(touch, table.z), table) < 1;
}

void TopFloorMagicObjectSelector::OnTouch(const Toolkit::TouchList& touches) {
  if (state_ != State::Selecting) return;
  const float z = graphicsPivot->Position().z;
  if (!touch_) {
    STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
        touches, STTouchState::Press, [this](const STTouch& t) { return IsInterestedInTouch(t); });
    if (!touch) return;
    touch->Used = true;
    touch_ = touch;
    lastTouchPosition_ = TouchAtZ(*touch, z);
    touchReleasedTimer = 0;
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorTouchPressEffect), touch);
  } else if (touch_->Ended()) {
    const Ref<STTouch> touch = std::exchange(touch_, nullptr);
    touchReleasedTimer = 0.5f;
    if (touch->Tapped() || (touch->VerticallySlided() && !touch->HorizontallySlided()))
      return SelectSequence();
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorTouchReleaseEffect), &*touch);
  }
}

void TopFloorMagicObjectSelector::SelectSequence() {
  state_ = State::GoingDown;
  selectTime_ = 0;
  ringWanted_ = 0;
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorSelectShapeEffect));
  Log::Info("[Attic] " + Current().targetMagicObject->OwnerName() + " is chosen");
}

// --- Every frame

void TopFloorMagicObjectSelector::Tick() {
  const float seconds = Time::DeltaTime();
  MorphShapes(seconds);
  if (state_ != State::Playing) Hover(seconds);
  if (state_ == State::Selecting) Choose(seconds);
  if (state_ == State::GoingDown) GoDown(seconds);
  if (state_ == State::Playing)
    shadow_.Drop();
  else
    shadow_.Tick(*graphicsPivot, {2.5f, 0.01f, 2.5f}, TopFloor::ShadowPlane());
}

void TopFloorMagicObjectSelector::Choose(float seconds) {
  const float speed = Spin(seconds);
  touchReleasedTimer = std::max(0.0f, touchReleasedTimer - seconds);
  if (touchReleasedTimer == 0) index = Repeat(index + speed * seconds * indexSensibility, 1);
  const int wanted = std::min(Count() - 1, static_cast<int>(index * static_cast<float>(Count())));
  if (wanted != currentIndex) SetIndex(wanted);
  ClickAlong(speed, seconds);
}

// With a finger as that wishes, then slower and slower until it only drifts. Degrees a second.
float TopFloorMagicObjectSelector::Spin(float seconds) {
  if (touch_ && seconds > 0) {
    const Vector3 now = TouchAtZ(*touch_, graphicsPivot->Position().z);
    const float wished = -(now.x - lastTouchPosition_.x) / seconds * rotationSensibility;
    lastTouchPosition_ = now;
    velocity_ = Lerp(velocity_, wished, 20 * seconds);
    if (std::abs(velocity_) > 1) idleRotationDirectionSign = Sign(velocity_);
  } else {
    velocity_ = Lerp(velocity_, idleRotationSpeed * idleRotationDirectionSign, 2 * seconds);
  }
  graphicsPivot->Rotate({0, velocity_ * seconds, 0}, true);
  return velocity_;
}

void TopFloorMagicObjectSelector::SetIndex(int option) {
  currentIndex = option;
  _lastSelectedMagicObject = Current().targetMagicObject->magicObjectType;
  ringWanted_ = Current().IsCompleted();
  Log::Info("[Attic] The selector looks like " + Current().targetMagicObject->OwnerName());
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->changeShapeParticles,
                               graphicsPivot->Position());
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorShapeChangeEffect), 0.0f,
                           AudioManager::kOwnVolume, Utils::ComputeNotePitch(static_cast<float>(4 * option)));
}

void TopFloorMagicObjectSelector::ClickAlong(float speed, float seconds) {
  const float fast = std::abs(speed);
  if (fast > 40 && (spinTimer -= fast * 0.1f * seconds) < 0) {
    notePitch += Sign(speed);
    spinTimer = 10;
    clickTime_ = 0;
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorSpinClickEffect), 0.0f,
                             AudioManager::kOwnVolume, Utils::ComputeNotePitch(std::fmod(notePitch, 8.0f)));
  }
  if (fast < 60) return;
  const float share = std::min(fast / 600, 1.0f);
  spinSource_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::selectorSpinLoop), spinSource_, 0.0f, share,
                                       1 + 0.3f * share);
}

void TopFloorMagicObjectSelector::MorphShapes(float seconds) {
  for (int i = 0; i < Count(); ++i) {
    MagicObjectOption& option = options[static_cast<size_t>(i)];
    option.weight = MoveTowards(option.weight, i == currentIndex, seconds / fadeInCurve.Duration());
    const float size = fadeInCurve(option.weight * fadeInCurve.Duration()) * option.scaleFactor;
    option.shape->SetActive(size > 0.01f);
    option.shape->SetLocalScale(size);
  }
  ringShown_ = MoveTowards(ringShown_, ringWanted_, 2 * seconds);
  ring->SetActive(ringShown_ > 0);
  ring->SetLocalScale(SmoothStep(0, 1, ringShown_));
}

void TopFloorMagicObjectSelector::Hover(float seconds) {
  idleTime_ += seconds;
  clickTime_ += seconds;
  idleWeight_ = MoveTowards(idleWeight_, touch_ || state_ == State::GoingDown ? 0 : 1, 5 * seconds);
  idlePivot->SetLocalPosition({0, idleOffsetCurve(idleTime_) * idleWeight_, 0});
  idlePivot->SetLocalEulerAngles(idleRotationCurve.Evaluate(idleTime_) * idleWeight_);
  graphicsPivot->SetLocalScale(restScale_ * (1 + clickScaleCurve(clickTime_)));
}

// It shrinks away as the puzzle grows in its place.
void TopFloorMagicObjectSelector::GoDown(float seconds) {
  static constexpr float kAppears = 0.4f;
  const Ref<TopFloorMagicObject>& chosen = Current().targetMagicObject;
  const float before = std::exchange(selectTime_, selectTime_ + seconds),
              duration = selectPositionCurve.Duration();
  const Vector3 rest = Owner().Position(), way = chosen->selectorTargetPivot->Position() - rest;
  graphicsPivot->SetPosition(rest + way * selectPositionCurve(selectTime_));
  graphicsPivot->SetLocalRotation(Slerp(graphicsPivot->LocalRotation(), Quaternion(), 8 * seconds));
  graphicsPivot->SetLocalScale(restScale_ * selectScaleCurve(selectTime_));
  SceneObject& place = *chosen->Owner().Parent();
  if (before < kAppears && selectTime_ >= kAppears) {
    chosen->Owner().SetActive(true);
    chosen->OnShowMagicObject();
  }
  if (selectTime_ >= kAppears) place.SetLocalScale(magicObjectAppearScaleCurve(selectTime_ - kAppears));
  if (selectTime_ < std::max(duration, kAppears + magicObjectAppearScaleCurve.Duration())) return;
  place.SetLocalScale(1);
  graphicsPivot->SetActive(false);
  state_ = State::Playing;
  chosen->StartSequence();
}

// --- After the meal

void TopFloorMagicObjectSelector::HideMagicObject() {
  const Ref<TopFloorMagicObject>& over = Current().targetMagicObject;
  over->OnHideMagicObject();
  over->Owner().SetActive(false);
  over->Owner().Parent()->SetLocalScale(1);
  over->Owner().Parent()->SetLocalPosition({});
  graphicsPivot->SetLocalPosition({});
  graphicsPivot->SetActive(true);
  state_ = State::Intro;
  Offer(currentIndex);
  TopFloor::Here().travellersManager->SetTargetToLookAt(graphicsPivot);
}

// By itself it turns to a puzzle that nobody has solved yet.
void TopFloorMagicObjectSelector::OnEndingRitualEnded() {
  TopFloor::Here().musicSequencer->ResetPuzzleTracks();
  state_ = State::Selecting;
  const int next = NextUnsolved(Random::Range(0, Count()));
  if (next < 0)
    return TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->changeShapeParticles,
                                        graphicsPivot->Position());
  index = (static_cast<float>(next) + 0.5f) / static_cast<float>(Count());
  SetIndex(next);
  touchReleasedTimer = 2;
}

}  // namespace Creakhall
