/*
 * Runs the floating shape through its life: hidden during the intro, turning above the table,
 * coming down as the chosen puzzle, and offering the next one after the meal. Tick drives all of
 * it, and state_ decides whether SelectingTick or GoingDownTick has the frame. Spinning moves
 * index_, a place from 0 to 1 around the options; when that enters another option's share,
 * SetIndex starts the flow of body, colour, size and ring. Effects run on clocks of their own,
 * where a negative value means idle, so several can overlap. Rituals outside call
 * FinishIntroRitual, OnEndingRitualStarted, HideMagicObject and OnEndingRitualEnded, in this
 * order, around each puzzle.
 */
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/lobby/Lobby.h"
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouchState;

namespace Creakhall {

// Moves a clock on that runs. True in the frame in which its time is over; then it stops.
static bool Advance(float& clock, float seconds, float duration) {
  // A negative clock is idle and is left alone, so callers start an effect by setting its clock to
  // 0.
  if (clock < 0) return false;
  clock += seconds;
  // The end must be passed, not just reached: with a duration of 0.3 a clock at exactly 0.3 still
  // runs one more frame.
  if (clock <= duration) return false;
  clock = -1;
  return true;
}

// ringAlpha and shapeChangeParticles are left out because they are worked out at run time, by
// ReadRings and Setup.
void TopFloorMagicObjectSelector::MagicObjectOption::Fields(FieldVisitor& f) {
  f("targetMagicObject", targetMagicObject), f("blendShape", blendShape), f("color", color);
  f("shaderShapeString", shaderShapeString), f("shaderShapeColorTarget", shaderShapeColorTarget);
  f("ringColor", ringColor);
  f("scaleFactor", scaleFactor), f("shapeChangeLoop", shapeChangeLoop);
}

// Without a loop or a clip the length is 0, so the clock in Tick runs out in the first frame that
// takes any time and no sound is asked for.
float TopFloorMagicObjectSelector::MagicObjectOption::ShapeChangeDuration() const {
  const Ref<AudioClip> clip = shapeChangeLoop ? shapeChangeLoop->GetClipByIndex(0) : nullptr;
  return clip ? clip->Length() : 0;
}

void TopFloorMagicObjectSelector::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("targetRenderer", targetRenderer), f("ring", ring),
      f("ringMaterial", ringMaterial);
  f("touchCollider", touchCollider), f("options", options);
  f("rotationSensibility", rotationSensibility), f("indexSensibility", indexSensibility);
  f("idleRotationSpeed", idleRotationSpeed);
}

// --- What it offers

void TopFloorMagicObjectSelector::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorMagicObjectSelector::OnTouch},
                                                     STTouchPriority::PLAYER + 10);
  // The resting pose is taken before anything animates the pivot. Later frames are built on these
  // values and not on the frame before, so bobbing and scaling can't add up to a drift.
  restScale_ = scale_ = graphicsPivot->LocalScale();
  restPosition_ = graphicsPivot->Position();
  restRotation_ = graphicsPivot->LocalRotation();
  idlePivot_ = &graphicsPivot->Child(0);
  idleRestRotation_ = idlePivot_->LocalRotation();
  body_.SetUp(targetRenderer);
  look_.SetUp(*graphicsPivot);
  look_.SetClearShader(targetRenderer->SharedMaterial(), "Creakhall Selector Glass");
  for (MagicObjectOption& option : options)
    option.shapeChangeParticles =
        TopFloor::Here().particlesHub->GetSelectorChangeShapeParticles(option.Type());
  ReadRings();
  SetRing(0);
  // The last choice is static and outlives this object, so a random pick is needed only the first
  // time. The search for an unsolved puzzle starts at a random option; if all are solved, the
  // option before the start is taken, for example (0 + 3) % 4 = 3 with four options.
  if (lastSelectedMagicObject_ == MagicObjectType::None) {
    const int start = Random::Range(0, Count()), unsolved = NextUnsolved(start);
    const int offered = unsolved >= 0 ? unsolved : (start + Count() - 1) % Count();
    lastSelectedMagicObject_ = options[static_cast<size_t>(offered)].Type();
  }
  // IndexOf gives -1 if the remembered type isn't among the options here; the first one is then
  // shown.
  currentIndex_ = prevIndex_ = std::max(0, IndexOf(lastSelectedMagicObject_));
  // The middle of a share is farthest from both neighbours. With four options, option 1 covers
  // 0.25 to 0.5 and its middle is (1 + 0.5) / 4 = 0.375.
  index_ = MiddleOf(currentIndex_);
  SetShapes();
  if (!IsSelectedOptionCompleted()) OfferSlowly();
}

// Hides the puzzles until GoingDownTick wakes the chosen one, and then either starts the intro or
// skips it.
void TopFloorMagicObjectSelector::LateSetup() {
  for (const MagicObjectOption& option : options) option.targetMagicObject->Owner().SetActive(false);
  // The lobby flag is read and cleared before showIntro_ is looked at, so one visit to the lobby
  // brings the intro back once. showIntro_ itself is cleared in FinishIntroRitual.
  if (std::exchange(*Lobby::hasVisitedLobby, false) || showIntro_) {
    TopFloor::Here().enterRoomRitual->StartIntroRitual();
    graphicsPivot->SetActive(false);
    return;
  }
  TopFloor::Here().enterRoomRitual->SkipIntroRitual();
  SetRing(IsSelectedOptionCompleted());
  // Holds the shape still for a moment: MoveIndex doesn't move index_ until this has run down.
  touchReleasedTimer_ = IsSelectedOptionCompleted() ? 1 : 2;
}

int TopFloorMagicObjectSelector::IndexOf(MagicObjectType type) const {
  const auto found = std::ranges::find(options, type, &MagicObjectOption::Type);
  return found == options.end() ? -1 : static_cast<int>(found - options.begin());
}

// The pointer leads into the options vector, so it holds only as long as that vector isn't
// changed.
const TopFloorMagicObjectSelector::MagicObjectOption* TopFloorMagicObjectSelector::GetOption(
    MagicObjectType type) const {
  const int found = IndexOf(type);
  return found < 0 ? nullptr : &options[static_cast<size_t>(found)];
}

// Looks at each option once, beginning with from itself and wrapping at the end.
int TopFloorMagicObjectSelector::NextUnsolved(int from) const {
  for (int i = 0; i < Count(); ++i)
    if (!options[static_cast<size_t>((from + i) % Count())].IsCompleted()) return (from + i) % Count();
  return -1;
}

// Copies the saved progress into 0 or 1 per option. It has to run again after a puzzle is solved,
// or the ring would go by the old state.
void TopFloorMagicObjectSelector::ReadRings() {
  for (MagicObjectOption& option : options) option.ringAlpha = option.IsCompleted();
}

// At once, without a change of shape.
void TopFloorMagicObjectSelector::SetShapes() {
  // Stopping the transition here also lets MoveIndex work again, as SelectingTick holds it back
  // while shapes flow.
  transitionTime_ = kIdle;
  for (int i = 0; i < Count(); ++i) {
    const MagicObjectOption& option = options[static_cast<size_t>(i)];
    body_.SetWeight(option.blendShape, i == currentIndex_ ? 1 : 0);
    body_.SetPattern(option.shaderShapeString, i == currentIndex_ ? option.shaderShapeColorTarget : 0);
  }
  body_.SetColor(Current().color);
  ringMaterial->SetMainColor(Current().ringColor);
}

// The child has time to look at it before it changes its mind.
void TopFloorMagicObjectSelector::OfferSlowly() {
  // The slowness wears off in two steps: the first change of shape uses up the bypass and sets the
  // factor to 1, the next one sets it to 2.
  indexSensibilityFactor_ = 0.5f;
  bypassSensibilityFactor_ = true;
}

void TopFloorMagicObjectSelector::FinishIntroRitual(bool animate) {
  // Works once per intro; a later call changes nothing, because the state has moved on.
  if (state_ != State::Intro) return;
  showIntro_ = false;
  state_ = State::Selecting;
  restPosition_ = Owner().Position();
  graphicsPivot->SetActive(true);
  graphicsPivot->SetLocalScale(restScale_ * Current().scaleFactor);
  if (animate) PlayShapeChange();
  if (IsSelectedOptionCompleted()) SetRing(1);
  // Brings position, size and shadow up to date at once instead of showing an unplaced shape until
  // the next frame.
  Tick();
}

// Still gives the puzzle while it is being played and eaten, since the state leaves GoingDown only
// in OnEndingRitualEnded.
Ref<TopFloorMagicObject> TopFloorMagicObjectSelector::GetSelectedObject() const {
  return state_ == State::GoingDown ? Current().targetMagicObject : Ref<TopFloorMagicObject>();
}

void TopFloorMagicObjectSelector::SetIndex(int option) {
  prevIndex_ = std::exchange(currentIndex_, option);
  transitionTime_ = 0;
  lastSelectedMagicObject_ = Current().Type();
  Log::Info("[Attic] The selector looks like " + Current().targetMagicObject->OwnerName());
  const float before = options[static_cast<size_t>(prevIndex_)].ringAlpha, now = Current().ringAlpha;
  // Between two solved options the ring stays as it is if it is already nearly full. Otherwise one
  // ring clock starts and the other is stopped, so growing and shrinking don't compete.
  if ((now >= 1 && ringShown_ < 0.95f) || before != now) {
    // Shrinking starts from the size now on screen, so a ring that was only half grown doesn't
    // jump to full size first.
    ringShapeAppearValue_ = ringShown_;
    ringAppearTime_ = now >= 1 ? 0 : kIdle;
    ringDisappearTime_ = now >= 1 ? kIdle : 0;
  }
  PlayShapeChange();
  indexSensibilityFactor_ =
      std::exchange(bypassSensibilityFactor_, false) ? 1 : notDraggingIndexSensibilityFactor;
}

void TopFloorMagicObjectSelector::PlayShapeChange() {
  TopFloorParticlesHub::PlayAt(Current().shapeChangeParticles, restPosition_);
  shapeChangeTime_ = 0;
}

// --- Fingers

bool TopFloorMagicObjectSelector::IsInterestedInTouch(const STTouch& touch) const {
  const Bounds bounds = touchCollider->GetBounds();
  const Vector3 table = TopFloor::Table().Position();
  // The finger counts within 2 units of the collider's bounds, as the distance is squared, or
  // within 1 unit of the table. It is projected to the depth of each before it is measured.
  return bounds.SqrDistance(TouchAtZ(touch, bounds.center.z)) < 4 ||
         Distance(TouchAtZ(touch, table.z), table) < 1;
}

// Follows one finger from press to release. Other fingers are ignored while touch_ is set, and
// everything is ignored outside Selecting.
void TopFloorMagicObjectSelector::OnTouch(const Toolkit::TouchList& touches) {
  if (state_ != State::Selecting) return;
  const float z = graphicsPivot->Position().z;
  if (!touch_) {
    STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
        touches, STTouchState::Press, [this](const STTouch& t) { return IsInterestedInTouch(t); });
    if (!touch) return;
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorTouchPressEffect), touch);
    touch->Used = true;
    touch_ = touch;
    roomStartDriftingVelocity_ = idleRotationSpeed;
    lastTouchPosition_ = TouchAtZ(*touch, z);
    // With the timer idle, a drag turns the shapes at once, even if an earlier release or offer
    // still held them.
    touchReleasedTimer_ = kIdle;
  } else if (touch_->Ended()) {
    const Ref<STTouch> touch = std::exchange(touch_, nullptr);
    touchReleasedTimer_ = 0.5f;
    isDraggingSelector_ = false;
    // A tap chooses, and so does a vertical slide that wasn't horizontal as well; a sideways drag
    // merely lets go.
    if (touch->Tapped() || (touch->VerticallySlided() && !touch->HorizontallySlided()))
      return SelectSequence();
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorTouchReleaseEffect), &*touch);
  }
}

void TopFloorMagicObjectSelector::SelectSequence() {
  state_ = State::GoingDown;
  selectTime_ = 0;
  transitionTime_ = kIdle;
  // Ends a transition that may be halfway, so the shape that goes down is entirely the chosen one.
  SetShapes();
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorSelectShapeEffect));
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorSelectGoingDown));
  if (Current().ringAlpha >= 1) {
    ringSelectTime_ = 0;
    // RingTick multiplies its curve by this value, so the ring shrinks from full size even if it
    // was still growing.
    ringShapeAppearValue_ = 1;
  }
  Log::Info("[Attic] " + Current().targetMagicObject->OwnerName() + " is chosen");
}

// --- Every frame

void TopFloorMagicObjectSelector::Tick() {
  // Comes before the check for the intro, so that a hidden pivot also loses its shadow then.
  ShadowTick();
  if (state_ == State::Intro) return;
  const float seconds = Time::DeltaTime();
  if (shapeChangeTime_ >= 0 && !Advance(shapeChangeTime_, seconds, Current().ShapeChangeDuration()))
    shapeChangeSource_ = AudioManager::PlayLoop(Current().shapeChangeLoop, shapeChangeSource_, restPosition_);
  // The size is built anew each frame: the state multiplies its share in, the click adds to it,
  // and the result is applied once at the end.
  scale_ = restScale_;
  if (state_ == State::Selecting) SelectingTick(seconds);
  if (state_ == State::GoingDown) GoingDownTick(seconds);
  AlphaTick(seconds);
  if (clickTime_ >= 0) {
    const float more = clickScaleCurve_(clickTime_);
    scale_ += Vector3(more, more, more);
    Advance(clickTime_, seconds, clickScaleCurve_.Duration());
  }
  graphicsPivot->SetLocalScale(scale_);
  RingTick(seconds);
}

void TopFloorMagicObjectSelector::SelectingTick(float seconds) {
  const float speed = Spin(seconds);
  // The index rests while shapes flow, so a fast spin can't start a second change in the middle of
  // the first.
  if (transitionTime_ < 0) MoveIndex(speed, seconds);
  // The upper bound catches an index_ that rounding brought to 1, which would point past the last
  // option.
  if (const int wanted = std::min(Count() - 1, OptionOf(index_)); wanted != currentIndex_) SetIndex(wanted);
  if (transitionTime_ >= 0)
    TransitionTick(seconds);
  else
    scale_ = scale_ * Current().scaleFactor;
  Hover(seconds);
  graphicsPivot->Rotate({0, speed * seconds, 0}, true);
  ClickAlong(speed, seconds);
}

// With a finger as that wishes; then slower and slower, until it only drifts on in the same way.
float TopFloorMagicObjectSelector::Spin(float seconds) {
  if (!touch_) {
    // The speed follows velocity_, which itself follows the idle drift. This double smoothing lets
    // a flick run on and die away softly.
    currentVelocity_ = Lerp(currentVelocity_, velocity_, Clamp01(2 * seconds));
    velocity_ = Lerp(velocity_, roomStartDriftingVelocity_ * idleRotationDirectionSign, Clamp01(3 * seconds));
    return currentVelocity_;
  }
  // A frame without time would divide by zero. lastTouchPosition_ stays as it was, so the way the
  // finger moved counts in the next frame.
  if (seconds <= 0) return currentVelocity_;
  const Vector3 now = TouchAtZ(*touch_, graphicsPivot->Position().z);
  // With a sensibility of 60, a finger that moves 0.1 to the left in 0.02 seconds gives 0.1 / 0.02
  // * 60 = 300 degrees a second.
  currentVelocity_ = -(now.x - lastTouchPosition_.x) / seconds * rotationSensibility;
  lastTouchPosition_ = now;
  // Slow trembling of the finger doesn't turn the drift round; it takes more than 1 degree a
  // second.
  if (std::abs(currentVelocity_) > 1) idleRotationDirectionSign = Sign(currentVelocity_);
  velocity_ = Lerp(velocity_, currentVelocity_, Clamp01(seconds));
  if (!touch_->Tapped()) {
    indexSensibilityFactor_ = 1;
    isDraggingSelector_ = true;
  }
  return currentVelocity_;
}

void TopFloorMagicObjectSelector::MoveIndex(float speed, float seconds) {
  if (touchReleasedTimer_ > 0) {
    touchReleasedTimer_ -= seconds;
    return;
  }
  const float sensibility = indexSensibility * (isDraggingSelector_ ? 1 : indexSensibilityFactor_);
  // With 1 / 360 and a factor of 1, a quarter turn moves the index by 0.25, one option out of
  // four. Turning backwards past 0 wraps, so -0.05 becomes 0.95.
  index_ = Repeat(index_ + seconds * speed * sensibility, 1);
}

void TopFloorMagicObjectSelector::Hover(float seconds) {
  graphicsPivot->SetPosition(restPosition_ + Vector3(0, idleOffsetCurve_(idleTime_) * idleOffsetWeight_, 0));
  idleTime_ += seconds;
  // A finger fades the bobbing and wobbling out, and they return after it lets go.
  idleOffsetWeight_ = Lerp(idleOffsetWeight_, touch_ ? 0 : 1, Clamp01(5 * seconds));
  const Vector3 wobble = idleRotationCurve_.Evaluate(static_cast<float>(Time::Now())) * idleOffsetWeight_;
  // The wobble goes to the child, so it doesn't disturb the spin that SelectingTick adds up on the
  // pivot.
  idlePivot_->SetLocalRotation(idleRestRotation_ * Quaternion::Euler(wobble));
}

void TopFloorMagicObjectSelector::ClickAlong(float speed, float seconds) {
  const float fast = std::abs(speed);
  // The timer loses a tenth of the degrees turned, so starting at 10 it clicks about every 100
  // degrees, whatever the speed.
  if (fast > 0.1f && (spinTimer_ -= fast * 0.1f * seconds) < 0) {
    notePitch_ += speed >= 0 ? 1 : -1;
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorSpinClickEffect), 0.0f,
                             AudioManager::kOwnVolume, Utils::ComputeNotePitch(std::fmod(notePitch_, 8.0f)));
    clickTime_ = 0;
    spinTimer_ = 10;
  }
  if (fast <= 5) return;
  // The loop grows with speed up to 200 degrees a second; at 100 the share is 0.5 and the last two
  // values are 0.8 and 1.15.
  const float share = std::min(fast / 200, 1.0f);
  spinSource_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::selectorSpinLoop), spinSource_, 0.0f,
                                       0.5f + 0.6f * share, 1 + 0.3f * share);
}

// One shape flows into the other.
void TopFloorMagicObjectSelector::TransitionTick(float seconds) {
  transitionTime_ += seconds;
  // The raw share may overshoot 1 and gives weight and size their bounce; pattern and colours take
  // the clamped one.
  const float duration = fadeInCurve_.Duration(), share = fadeInCurve_(transitionTime_),
              clamped = Clamp01(share);
  const MagicObjectOption& before = options[static_cast<size_t>(prevIndex_)];
  if (&before != &Current()) {
    body_.SetWeight(before.blendShape, fadeOutCurve_(transitionTime_));
    body_.SetPattern(before.shaderShapeString, Lerp(before.shaderShapeColorTarget, 0, clamped));
  }
  body_.SetWeight(Current().blendShape, share);
  body_.SetPattern(Current().shaderShapeString, clamped * Current().shaderShapeColorTarget);
  body_.SetColor(Lerp(before.color, Current().color, clamped));
  scale_ = scale_ * (transitionScaleCurve_(transitionTime_ / duration) +
                     Lerp(before.scaleFactor, Current().scaleFactor, share));
  ringMaterial->SetMainColor(Lerp(before.ringColor, Current().ringColor, clamped));
  // Writes the exact final values, which the last frame of the curves may have missed, and frees
  // the index.
  if (transitionTime_ > duration) SetShapes();
}

// It fades as the puzzle grows in its place.
void TopFloorMagicObjectSelector::GoingDownTick(float seconds) {
  static constexpr float kAppears = 0.4f;
  const Ref<TopFloorMagicObject>& chosen = Current().targetMagicObject;
  const SceneObject& target = *chosen->selectorTargetPivot;
  // It has landed and the puzzle is running. The pivot moves again only after HideMagicObject,
  // when it trails the ritual's main object.
  if (selectTime_ < 0) {
    scale_ = scale_ * (target.LocalScale().x * Current().scaleFactor);
    if (isFollowingEnterRitualTransform_)  // travellers look there
      graphicsPivot->SetPosition(Lerp(graphicsPivot->Position(),
                                      TopFloor::Here().enterRoomRitual->GetMainObjectPosition(),
                                      Clamp01(0.5f * seconds)));
    return;
  }
  const float before = std::exchange(selectTime_, selectTime_ + seconds),
              duration = selectPositionCurve_.Duration();
  graphicsPivot->SetPosition(restPosition_ +
                             (target.Position() - restPosition_) * selectPositionCurve_(selectTime_));
  const float turned = selectRotationCurve_(selectTime_);
  graphicsPivot->SetLocalRotation(Slerp(graphicsPivot->LocalRotation(), restRotation_, turned));
  idlePivot_->SetLocalRotation(Slerp(idlePivot_->LocalRotation(), idleRestRotation_, turned));
  // Goes from full size to the pivot's scale as the shape arrives, so the landed branch above
  // carries on at the same factor.
  const float size = Lerp(1.0f, target.LocalScale().x, Clamp01(selectTime_ / duration));
  scale_ = scale_ * (Current().scaleFactor * size) + selectScaleCurve_.EvaluateXYX(selectTime_);
  // Comparing the time before and after the step makes this happen in one frame only, even if a
  // long frame jumps well past 0.4.
  if (before < kAppears && selectTime_ >= kAppears) {
    AnimateAlpha(0);
    chosen->Owner().SetActive(true);
    chosen->OnShowMagicObject();
  }
  // The rest of the way is mapped to 0..1: with a duration of 1.1, the time 0.75 gives 0.35 / 0.7
  // = 0.5.
  if (selectTime_ >= kAppears) Appear((selectTime_ - kAppears) / (duration - kAppears));
  if (selectTime_ < duration) return;
  selectTime_ = kIdle;
  // The steps begin only now, after the puzzle was made active; its IsActive needs both.
  chosen->StartSequence();
  chosen->Owner().Parent()->SetLocalScale(1);
}

void TopFloorMagicObjectSelector::Appear(float share) {
  static constexpr float kSmallest = 0.01f;
  const Vector3 more = magicObjectAppearScaleCurve_.EvaluateXYX(share);
  // The curve begins at -1, which would make the size 0; the lower bound keeps it at 0.01. The
  // parent is scaled, so the puzzle's own scale stays untouched.
  Current().targetMagicObject->Owner().Parent()->SetLocalScale(
      {std::max(kSmallest, 1 + more.x), std::max(kSmallest, 1 + more.y), std::max(kSmallest, 1 + more.z)});
}

void TopFloorMagicObjectSelector::AnimateAlpha(float target) {
  alphaTarget_ = target;
  alphaTime_ = 0;
  // Needed for a fade in, as a finished fade out leaves the pivot inactive.
  graphicsPivot->SetActive(true);
}

void TopFloorMagicObjectSelector::AlphaTick(float seconds) {
  if (alphaTime_ < 0) return;
  const Curve& curve = alphaTarget_ > 0 ? colorAlphaFadeInCurve_ : colorAlphaFadeOutCurve_;
  look_.SetAlpha(std::min(curve(alphaTime_), 0.99f));
  if (!Advance(alphaTime_, seconds, curve.Duration())) return;
  // Full alpha is restored after a fade out too. The pivot is switched off in the same step, and
  // is opaque when it next appears.
  look_.SetAlpha(1);
  graphicsPivot->SetActive(alphaTarget_ > 0);
}

// --- The ribbon of those that are solved

void TopFloorMagicObjectSelector::SetRing(float appear) {
  // Keeps the wanted size, which may be 0, while the scale below is held at 0.01 or more.
  ringShown_ = appear;
  ring->SetActive(appear > 0.01f);
  ring->SetLocalScale(std::max(0.01f, appear));
}

void TopFloorMagicObjectSelector::RingTick(float seconds) {
  if (ringAppearTime_ >= 0) {
    ringShapeAppearValue_ = ringShapeChangeAppearCurve_(ringAppearTime_);
    SetRing(ringShapeAppearValue_);
    ribbonSource_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::selectorShapeRibbonAppearLoop),
                                           ribbonSource_, restPosition_);
    if (Advance(ringAppearTime_, seconds, ringShapeChangeAppearCurve_.Duration())) SetRing(1);
  } else if (ringDisappearTime_ >= 0) {
    // The start value isn't changed here; writing the product back would shrink it again with each
    // frame.
    SetRing(ringShapeAppearValue_ * ringShapeChangeDisappearCurve_(ringDisappearTime_));
    if (Advance(ringDisappearTime_, seconds, ringShapeChangeDisappearCurve_.Duration())) SetRing(0);
  }
  if (ringSelectTime_ < 0) return;
  // Runs last, so it overrides what the other two ring clocks set in this frame.
  SetRing(ringShapeAppearValue_ * ringDisappearDueToSelection(ringSelectTime_));
  if (Advance(ringSelectTime_, seconds, ringDisappearDueToSelection.Duration())) SetRing(0);
}

void TopFloorMagicObjectSelector::ShadowTick() {
  if (graphicsPivot->IsActive())
    shadow_.Tick(*graphicsPivot, {2.5f, 0.01f, 2.5f}, TopFloor::ShadowPlane());
  else
    shadow_.Drop();
}

// --- After the meal

void TopFloorMagicObjectSelector::OnEndingRitualStarted() {
  Current().targetMagicObject->SetMainMaterialsForDisappearance();
}

void TopFloorMagicObjectSelector::HideMagicObject() {
  const Ref<TopFloorMagicObject>& over = Current().targetMagicObject;
  // The puzzle is told first, while its object is still active.
  over->OnHideMagicObject();
  over->Owner().SetActive(false);
  isFollowingEnterRitualTransform_ = true;
  TopFloor::Here().travellersManager->SetTargetToLookAt(graphicsPivot);
}

void TopFloorMagicObjectSelector::OnEndingRitualEnded(const Vector3& targetPosition) {
  state_ = State::Selecting;
  isFollowingEnterRitualTransform_ = false;
  restPosition_ = targetPosition;
  graphicsPivot->SetPosition(targetPosition);
  graphicsPivot->SetLocalRotation(restRotation_);
  graphicsPivot->SetActive(true);
  idlePivot_->SetLocalRotation(idleRestRotation_);
  look_.SetAlpha(1);
  alphaTime_ = ringAppearTime_ = ringDisappearTime_ = ringSelectTime_ = kIdle;
  TopFloor::Here().musicSequencer->ResetPuzzleTracks();
  // Has to come before NextUnsolved's choice reaches SetIndex, which compares the ringAlpha of the
  // old and the new option.
  ReadRings();
  touchReleasedTimer_ = 0.5f;
  prevIndex_ = currentIndex_;
  index_ = MiddleOf(currentIndex_);
  // The solved shape is shown whole and with its ring for the start; SetIndex then lets both
  // change into the next offer.
  SetRing(1);
  SetShapes();
  idleRotationDirectionSign = Random::Value() < 0.5f ? -1 : 1;
  // The remainder folds a draw of Count() back to option 0.
  const int next = NextUnsolved(Random::Range(0, Count() + 1) % Count());
  // With all of them solved it keeps its shape and only plays the effect of a change.
  if (next < 0) return PlayShapeChange();
  // It turns the shorter way round.
  const int way = next - currentIndex_, round = way > 0 ? way - Count() : way + Count();
  idleRotationDirectionSign = (std::abs(way) <= 1 ? way : round) >= 0 ? 1 : -1;
  // Must agree with SetIndex. If index_ stayed in the old option's share, SelectingTick would turn
  // the shape straight back.
  index_ = MiddleOf(next);
  SetIndex(next);
  // Comes after SetIndex, which would otherwise use up the bypass and lose the slow start.
  OfferSlowly();
}

}  // namespace Creakhall
