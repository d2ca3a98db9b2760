/*
 * Leads a puzzle through its steps in list order, from StartSequence to OnFinishAllSequences.
 * _Tick runs the current step and, when that is completed, reports it and calls NextSequence,
 * which activates the next one and moves the music on. currentSequenceIndex_ ties it together: it
 * picks the step, sets the time of day, and is below 0 when no step is under way. Touches go to
 * all parts and not just to the current step.
 */
#include "modules/Creakhall/topfloor/MagicObject.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/topfloor/FeedingShow.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

// --- Steps

void TopFloorMagicObjectStep::SetState(TopFloorSequenceState state) {
  // Setting the same state again does nothing. NextSequence can therefore mark a step as Completed
  // that already is, without running OnCompleted twice.
  if (std::exchange(state_, state) == state) return;
  if (state == TopFloorSequenceState::Completed) OnCompleted();
  if (state == TopFloorSequenceState::Active) OnActivated();
}

void TopFloorEndingSequenciableSubComponent::OnActivated() {
  TopFloor::Here().endOfSequenceManager->StartSequence(sequenceType, eatingOption);
  activeTime_ = 0;
}

void TopFloorEndingSequenciableSubComponent::ActiveTick() {
  if ((activeTime_ += Time::DeltaTime()) >= duration) Complete();
}

void TopFloorEndingSequenciableSubComponent::OnCompleted() {
  // Only ends the eating; the manager plays the remaining states after this step is completed.
  TopFloor::Here().endOfSequenceManager->StopSequence();
}

// --- The puzzle

void TopFloorMagicObject::Fields(FieldVisitor& f) {
  f("magicObjectType", magicObjectType), f("selectorTargetPivot", selectorTargetPivot);
  f("transformToLookAt", transformToLookAt);
  f("shadowSize", shadowSize), f("windowType", windowType);
  f("closeWindowType", closeWindowType), f("timeOfDayProgressionCurve", timeOfDayProgressionCurve);
  f("timeOfDayColorSet", timeOfDayColorSet);
  f("puzzleMusic", puzzleMusic);
}

// Just under the buttons, so that it hears of all touches.
void TopFloorMagicObject::_Setup() {
  // The order of the components is the order of the steps. Parts that aren't steps stay out of
  // this list but still get touches and resets through EachPart.
  for (Toolkit::SubComponent* part : components)
    if (auto* step = dynamic_cast<TopFloorMagicObjectStep*>(part)) sequence_.push_back(step);
  MasterBehaviour::_Setup();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorMagicObject::OnTouch},
                                                     STTouchPriority::GUI - 1);
}

template <class F>
void TopFloorMagicObject::EachPart(const F& call) {
  for (size_t i = 0; i < components.size(); ++i)
    if (auto* part = dynamic_cast<TopFloorMagicObjectBaseSubComponent*>(components[i])) call(*part);
}

float TopFloorMagicObject::TimeOfDay() const {
  // The share of the steps that lie behind: with 5 steps, step 2 asks the curve for 0.5. Before
  // the start, -1 counts as step 0. It takes at least two steps, as it divides by their number
  // less one.
  return timeOfDayProgressionCurve(static_cast<float>(std::max(0, currentSequenceIndex_)) /
                                   static_cast<float>(sequence_.size() - 1));
}

void TopFloorMagicObject::StartSequence() {
  TopFloor& room = TopFloor::Here();
  room.window->SetOpenCloseWindowType(windowType, closeWindowType);
  // Set at once here, so that the sky of another puzzle doesn't blend into this one; later changes
  // are eased by MoveTheDayOn.
  timeOfDay_ = TimeOfDay();
  room.backgroundColor->currentColorSet = timeOfDayColorSet;
  room.backgroundColor->timeOfTheDay = timeOfDay_;
  room.travellersManager->SetTargetToLookAt(&GetTransformToLookAt());
  // A puzzle that is under way keeps its step and its music; the call has then only dressed the
  // room for it.
  if (currentSequenceIndex_ >= 0) return;
  room.musicSequencer->SetPuzzleTracks(puzzleMusic);
  NextSequence();
}

void TopFloorMagicObject::NextSequence() {
  const int count = static_cast<int>(sequence_.size());
  if (currentSequenceIndex_ >= count) return;
  // The old step is completed before the next becomes active, so what it started can be ended
  // first.
  if (currentSequenceIndex_ >= 0)
    sequence_[static_cast<size_t>(currentSequenceIndex_)]->SetState(TopFloorSequenceState::Completed);
  ++currentSequenceIndex_;
  TopFloor::Here().musicSequencer->NextPuzzleTrackSequence();
  if (currentSequenceIndex_ == count) return OnFinishAllSequences();
  // The window opens as the last step begins.
  if (currentSequenceIndex_ == count - 1) TopFloor::Here().window->OpenWindow();
  Log::Info("[Attic] " + OwnerName() + ": step " + std::to_string(currentSequenceIndex_));
  sequence_[static_cast<size_t>(currentSequenceIndex_)]->SetState(TopFloorSequenceState::Active);
}

void TopFloorMagicObject::OnFinishAllSequences() {
  // Lets StartSequence begin anew, and stops MoveTheDayOn from changing the sky.
  currentSequenceIndex_ = -1;
  TopFloorSaveDataController::SetObjectCompleted(magicObjectType);
}

void TopFloorMagicObject::_Tick() {
  MasterBehaviour::_Tick();
  if (!IsActive()) return;
  TopFloorMagicObjectStep& step = *sequence_[static_cast<size_t>(currentSequenceIndex_)];
  step.SequenceTick();
  if (step.IsCompleted()) {
    // Reported before NextSequence, which moves the index on, so that the number is that of the
    // solved step.
    Tracking::SendEvent("User Solves Puzzle", {{"Location Name", Tracking::Location()},
                                               {"Puzzle Name", NameOf(magicObjectType)},
                                               {"Puzzle Sequence", std::to_string(currentSequenceIndex_)}});
    Achievements::CheckPuzzleCompletion(magicObjectType, currentSequenceIndex_);
    NextSequence();
  }
  MoveTheDayOn();
  shadow_.Tick(Owner(), shadowSize, TopFloor::ShadowPlane());
}

void TopFloorMagicObject::MoveTheDayOn() {
  // Needed even after the check in _Tick, because NextSequence may just have finished the puzzle
  // and set the index to -1.
  if (currentSequenceIndex_ < 0) return;
  // Goes a part of the remaining way each tick, fast at first and then slower. With ticks of 0.02
  // that is a tenth: from 0 towards 0.5 it gives 0.05, then 0.095.
  timeOfDay_ = Lerp(timeOfDay_, TimeOfDay(), 5 * Time::DeltaTime());
  TopFloor::Here().backgroundColor->timeOfTheDay = timeOfDay_;
}

// Drawn after the mask, which is unseen and in front of it.
void TopFloorMagicObject::SetMainMaterialsForDisappearance() {
  static constexpr int kAfterTheMask = 2006;
  if (std::exchange(disappears_, true)) return;
  for (const Ref<Renderer>& renderer : Owner().Parent()->GetAllBelow<Renderer>())
    disappearMaterials_.Use(*renderer);
  disappearMaterials_.ForEach([](Material& material) { material.SetRenderQueue(kAfterTheMask); });
}

void TopFloorMagicObject::ResetMainMaterials() {
  if (!std::exchange(disappears_, false)) return;
  // Takes in what has been switched off since, which would otherwise keep a material that is
  // destroyed below.
  for (const Ref<Renderer>& renderer : Owner().Parent()->GetAllBelow<Renderer>(Inactive::kInclude)) {
    std::vector<Ref<Material>> materials = renderer->SharedMaterials();
    for (Ref<Material>& material : materials)
      if (Ref<Material> own = disappearMaterials_.GetShared(material)) material = own;
    renderer->SetSharedMaterials(materials);
  }
  // Comes last, when the renderers have their shared materials back.
  disappearMaterials_.Destroy();
}

void TopFloorMagicObject::OnHideMagicObject() {
  ResetMainMaterials();
  for (TopFloorMagicObjectStep* step : sequence_) step->ResetState();
  EachPart([](TopFloorMagicObjectBaseSubComponent& part) { part.OnResetMagicObject(); });
  shadow_.Drop();
}

// Those that it follows go on to their end, even if it takes no new ones any more.
void TopFloorMagicObject::OnTouch(const Toolkit::TouchList& touches) {
  if (IsActive() && CanReceiveTouches())
    for (STTouch* touch : touches)
      if (touch->State == Toolkit::STTouchState::Press && !touch->Used) touches_.push_back(touch);
  // Goes backwards because ended touches are erased on the way; that shifts only those already
  // dealt with. Touches added just above get their OnTouchStart in this same call.
  for (size_t i = touches_.size(); i-- > 0;) {
    STTouch& touch = *touches_[i];
    if (touch.State == Toolkit::STTouchState::Press)
      EachPart([&](auto& part) { part.OnTouchStart(touch); });
    else if (touch.State == Toolkit::STTouchState::Hold)
      EachPart([&](auto& part) { part.OnTouchUpdate(touch); });
    else {
      // Any state other than Press and Hold counts as the end, and the parts hear of it before the
      // touch is let go.
      EachPart([&](auto& part) { part.OnTouchEnd(touch); });
      touches_.erase(touches_.begin() + static_cast<long>(i));
    }
  }
}

}  // namespace Creakhall
