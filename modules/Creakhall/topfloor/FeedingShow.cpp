/*
 * Plays the meal as a chain of states in which the manager has a show colour the sky, lets plates
 * and travellers eat, waits for the pattern, ends the show and hands over to the ending ritual.
 * StartSequence begins the chain, which then rests in Eating until StopSequence moves it on; from
 * there it runs to its end by itself. A show covers the view with the back quad, starts its
 * particles, and later clears up while the front quad covers everything. Quads, particles and
 * shows advance in their own Tick, and the manager asks them in LateTick whether they are done.
 */
#include "modules/Creakhall/topfloor/FeedingShow.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/Plates.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;

namespace Creakhall {

static TopFloorEndOfSequenceManager& Show() { return *TopFloor::Here().endOfSequenceManager; }

// --- Colours over the view

void TopFloorEndOfSequenceFadingQuad::Setup() {
  renderer_ = Get<SpriteRenderer>();
  // The colour the sprite has in the scene is the starting colour, so a quad with alpha 0 begins
  // switched off.
  Show(renderer_->GetColor());
}

void TopFloorEndOfSequenceFadingQuad::Show(const Color& color) {
  // Kept because FadeToColor and FadeOut begin at the colour that is shown now, even in the middle
  // of another fade.
  color_ = color;
  renderer_->SetColor(color);
  renderer_->SetEnabled(color.a > 0);
}

void TopFloorEndOfSequenceFadingQuad::FadeFromAndToColor(const Color& from, const Color& to, float seconds) {
  from_ = from;
  to_ = to;
  seconds_ = seconds;
  // From here on IsFadingDone is false, so whoever waits for this fade can't mistake the end of
  // the last one for it.
  share_ = 0;
  Show(from);
}

void TopFloorEndOfSequenceFadingQuad::Hide() {
  // Ends a running fade as well; otherwise the next Tick would draw its colour again.
  share_ = 1;
  Show(Color::Clear());
}

void TopFloorEndOfSequenceFadingQuad::Tick() {
  if (share_ >= 1) return;
  // With 4 seconds and ticks of 0.02 the share grows by 0.005, so the fade takes 200 ticks.
  share_ = Clamp01(share_ + Time::DeltaTime() / seconds_);
  Show(Lerp(from_, to_, fadeCurve(share_)));
}

// --- What flies

void TopFloorEndOfSequenceParticles::Init() {
  particles_ = Owner().GetAllBelow<ParticleSystem>(Inactive::kInclude);
  animation_ = Get<Animation>();
}

void TopFloorEndOfSequenceParticles::StartSequence() {
  Owner().SetActive(true);
  for (const Ref<ParticleSystem>& particles : particles_) particles->Play(false);
  if (animation_) animation_->Play();
  // An overlay with alpha 0 means no tint. StopSequence asks the same, so an effect fades out the
  // quad only if it has tinted it.
  if (overlayColor.a > 0) Show().overlayLightingQuad->FadeToColor(overlayColor, 1);
  // Read at every start, before Tick changes it, as StopSequence gives this value back.
  usualView_ = Game::Instance()->mainCamera->fieldOfView;
  fadeIn_ = 0;
  fadeOut_ = -1;
}

void TopFloorEndOfSequenceParticles::Tick() {
  // Below 0 the effect isn't running. fadeOut_ stays at -1 until FadeOutSequence sets it to 0, and
  // counts seconds from there.
  if (fadeIn_ < 0) return;
  fadeIn_ += Time::DeltaTime();
  if (fadeOut_ >= 0) fadeOut_ += Time::DeltaTime();
  // The factor 2 makes each way last half a second. From 60 to 40 the width is 50 at 0.25 seconds.
  // The max keeps the way back at 0 while fadeOut_ is still -1.
  if (fieldOfView > 0)
    Game::Instance()->mainCamera->fieldOfView =
        Lerp(Lerp(usualView_, fieldOfView, 2 * fadeIn_), usualView_, 2 * std::max(0.0f, fadeOut_));
}

void TopFloorEndOfSequenceParticles::StopSequence() {
  for (const Ref<ParticleSystem>& particles : particles_) {
    particles->Stop(false);
    particles->Clear(false);
  }
  if (overlayColor.a > 0) Show().overlayLightingQuad->FadeOut(1);
  // Set outright, since the way back may not have reached its end when the effect is stopped.
  if (fieldOfView > 0) Game::Instance()->mainCamera->fieldOfView = usualView_;
  fadeIn_ = fadeOut_ = -1;
  Owner().SetActive(false);
}

void TopFloorPrimitiveParticles::Tick() {
  for (const Ref<ParticleSystem>& particles : particles_)
    if (particles->look.look == ParticleLook::kMesh) {
      // Sent anew each tick, as the system may be moved while it plays.
      const Vector3 place = particles->Owner().Position();
      particles->OwnMaterial().SetVector("_maskPosition", {place.x, place.y, place.z, 0});
    }
}

// --- A show

void TopFloorEndOfSequence::Fields(FieldVisitor& f) {
  f("sequenceType", sequenceType), f("backgroundColor", backgroundColor), f("fadeTime", fadeTime);
  f("particles", particles);
}

void TopFloorEndOfSequence::StartShow() {
  state_ = State::Intro;
  // Tick waits for this fade before it calls ShowMiddle.
  Show().fadingQuadBack->FadeToColor(backgroundColor, fadeTime);
}

// The colour covers all by now, so that what is behind the window can go.
void TopFloorEndOfSequence::ShowMiddle() {
  state_ = State::Middle;
  TopFloor::Here().backgroundColor->Owner().SetActive(false);
  for (const Ref<TopFloorEndOfSequenceParticles>& effect : particles) effect->StartSequence();
}

void TopFloorEndOfSequence::EndShow() {
  // An end during the intro still passes through the middle. The effects must have been started,
  // or StopSequence would give the camera a usualView_ that was never read for this show.
  if (state_ == State::Intro) ShowMiddle();
  state_ = State::Outro;
  // Splits the outro in two: first the front quad closes, then the back one opens. With a fadeTime
  // of 4 the show is over about 5 seconds after this call.
  frontFaded_ = false;
  Show().fadingQuadFront->FadeToColor(backgroundColor, 1);
  for (const Ref<TopFloorEndOfSequenceParticles>& effect : particles) effect->FadeOutSequence();
}

// Behind the colour all becomes as it was.
void TopFloorEndOfSequence::UncoverRoom() {
  frontFaded_ = true;
  TopFloor::Here().backgroundColor->Owner().SetActive(true);
  Show().fadingQuadFront->FadeOut(1);
  // The start colour is given outright because the back quad may be only part of the way there. If
  // the end comes right after the start and fadeTime is 4, it is a quarter through its fade when
  // the front quad has closed. The jump to the full colour happens behind the front quad.
  Show().fadingQuadBack->FadeFromAndToColor(backgroundColor, backgroundColor.WithAlpha(0), fadeTime);
  for (const Ref<TopFloorEndOfSequenceParticles>& effect : particles) effect->StopSequence();
}

void TopFloorEndOfSequence::Tick() {
  if (state_ == State::Intro && Show().fadingQuadBack->IsFadingDone()) ShowMiddle();
  if (state_ != State::Outro) return;
  if (!frontFaded_ && Show().fadingQuadFront->IsFadingDone())
    UncoverRoom();
  else if (frontFaded_ && Show().fadingQuadBack->IsFadingDone())
    state_ = State::None;
}

// --- From the first bite to the next puzzle

void TopFloorEndOfSequenceManager::Fields(FieldVisitor& f) {
  f("sequences", sequences), f("fadingQuadBack", fadingQuadBack), f("fadingQuadFront", fadingQuadFront);
  f("overlayLightingQuad", overlayLightingQuad);
  f("startDelays", startDelays), f("platesOnAirTime", platesOnAirTime);
  f("platesOnTableTime", platesOnTableTime);
}

void TopFloorEndOfSequenceManager::StartSequence(TopFloorSequenceType sequenceType,
                                                 TopFloorMonsterEatingOption eatingOption) {
  auto fitting = std::ranges::find_if(sequences, [&](const Ref<TopFloorEndOfSequence>& sequence) {
    return sequence->sequenceType == sequenceType;
  });
  // A type without a show of its own gets the first one, so the list must not be empty.
  sequence_ = fitting == sequences.end() ? sequences.at(0) : *fitting;
  sequence_->StartShow();
  TopFloor::Here().plateManager->StartEndSequence();
  // Kept for later, since the travellers hear of it only when Eating is entered, after its delay.
  eatingOption_ = eatingOption;
  SetState(State::StartingEndSequence);
}

void TopFloorEndOfSequenceManager::StopSequence() {
  TopFloor::Here().plateManager->StopEating();
  // Follow has no way out of Eating; this call is what moves the chain on.
  SetState(State::FoodDisappearing);
}

void TopFloorEndOfSequenceManager::SetState(State state) {
  state_ = state;
  entered_ = false;
  const auto index = static_cast<size_t>(state);
  // The clock starts below zero by the delay, and LateTick does nothing for the state until it
  // reaches 0. With a delay of 1.5 at index 2, Eating is entered 1.5 seconds after it is set.
  // States past the end of the list have no delay. The list goes by the order of the enum, with
  // None at 0.
  stateTime_ = index < startDelays.size() ? -startDelays[index] : 0;
}

void TopFloorEndOfSequenceManager::LateTick() {
  if (state_ == State::None || (stateTime_ += Time::DeltaTime()) < 0) return;
  // Enter runs once for each SetState, and Follow from the same tick on. A state that has nothing
  // to wait for is left in the tick in which it is entered.
  if (!std::exchange(entered_, true)) Enter();
  Follow();
}

void TopFloorEndOfSequenceManager::Enter() {
  TopFloor& room = TopFloor::Here();
  switch (state_) {
    case State::Eating:
      return room.travellersManager->StartEating(eatingOption_), room.plateManager->StartEating();
    case State::TravellersStoppingEating:
      return room.travellersManager->StopEating();
    case State::TravellersShowingPattern:
      AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_patternAppear));
      return room.travellersManager->ShowPattern();
    case State::StoppingEndSequence:
      return sequence_->EndShow();
    case State::DoingEndingRitual:
      ritualTime_ = 0;
      return;
    default:
      return;
  }
}

void TopFloorEndOfSequenceManager::Follow() {
  TopFloor& room = TopFloor::Here();
  switch (state_) {
    case State::StartingEndSequence:
      return SetState(State::Eating);
    case State::FoodDisappearing:
      return SetState(State::TravellersStoppingEating);
    case State::TravellersStoppingEating:
      if (room.travellersManager->HasFullyStoppedEating()) SetState(State::TravellersShowingPattern);
      return;
    case State::TravellersShowingPattern:
      if (room.travellersManager->HasFullyStoppedShowingPattern()) SetState(State::StoppingEndSequence);
      return;
    case State::StoppingEndSequence:
      if (!sequence_->IsOver()) return;
      // The ritual must be running before the state changes, because CarryAway takes one that
      // isn't animating for finished.
      room.enterRoomRitual->StartEndRitual();
      room.magicObjectSelector->OnEndingRitualStarted();
      room.window->CloseWindow();
      room.musicSequencer->NextPuzzleTrackSequence();
      return SetState(State::DoingEndingRitual);
    case State::DoingEndingRitual:
      return CarryAway();
    default:
      return;
  }
}

// The rings of the plates go up around the puzzle; when they are down again, it is gone.
void TopFloorEndOfSequenceManager::CarryAway() {
  TopFloor& room = TopFloor::Here();
  // Comparing the time before and after this tick makes each mark act once, however long the frame
  // is. A step from 0.49 to 0.51 passes 0.5 and shows the mask; the next step begins beyond it. A
  // frame that passes both marks does both, in order.
  const float before = std::exchange(ritualTime_, ritualTime_ + Time::DeltaTime());
  if (before <= platesOnAirTime && ritualTime_ > platesOnAirTime) room.enterRoomRitual->ShowMagicObjectMask();
  if (before <= platesOnTableTime && ritualTime_ > platesOnTableTime) {
    room.magicObjectSelector->HideMagicObject();
    room.enterRoomRitual->HideMagicObjectMask();
  }
  if (room.enterRoomRitual->IsAnimating()) return;
  room.magicObjectSelector->OnEndingRitualEnded(room.enterRoomRitual->GetMainObjectPosition());
  Log::Info("[Attic] The meal is over");
  SetState(State::None);
}

}  // namespace Creakhall
