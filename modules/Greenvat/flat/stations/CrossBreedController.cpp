/*
 * Lets the player pick a partner for the current plant from a shelf, mixes the two and brings in
 * what comes of it. OnFrame moves everything on with Live and then paints. Touches on shelf and
 * lever leave a wish in targetId_ or pendingCrossBreed_, and the states in Live carry it out: from
 * Idle through the two switching states and back, or from Idle through Mixing, Revealing and
 * MovingIn. States are changed through Enter, because Live measures them by stateTime_. The game
 * data changes when mixing begins; the views follow later.
 */
#include "modules/Greenvat/flat/stations/CrossBreedController.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr Vector2 kCurrentPlace{-4.1f, -1.7f}, kPartnerPlace{-0.9f, -1.7f}, kChute{3.9f, 0.9f},
    kStage{4.1f, -2.5f}, kLeverPlace{1.55f, -0.9f};
static constexpr float kPlantScale = 1.12f, kShelfScale = 0.6f, kShelfY = -4.85f, kShelfStep = 1.45f,
                       kShelfWidth = 12, kShelfTop = -3.1f, kPull = 0.3f;
static constexpr float kSwitchTime = 0.4f, kMixTime = 3.2f, kWalkTime = 0.9f, kShowTime = 3.6f,
                       kMoveTime = 0.7f;

void CrossBreedController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Plants", m_Plants), f("m_Front", m_Front), f("m_Lever", m_Lever), f("m_Machine", m_Machine);
  f.Operation("CrossBreedLeverPulled", this, &CrossBreedController::CrossBreedLeverPulled);
}

void CrossBreedController::OnStart() {
  SceneController::OnStart();
  current_ = Make(CurrentPlant().id, kCurrentPlace, kPlantScale);
  FillShelf();
  // The first on the shelf with another base type becomes the partner, so current_ and the shelf
  // have to be there before.
  for (const Plant& plant : shelf_)
    if (!partner_ && plant->Data().baseType != current_->Data().baseType)
      partner_ = Make(plant->Data().id, kPartnerPlace, kPlantScale);
}

CrossBreedController::Plant CrossBreedController::Make(int32_t id, Vector2 at, float scale) {
  // An id without data gives a view of the current plant instead.
  const PlantSaveData* data = Data().GetDataForPlantId(id);
  Plant plant = std::make_unique<PlantView>(Species(), data ? *data : CurrentPlant());
  plant->at = at;
  plant->scale = scale;
  return plant;
}

// Every species that was reached, and the latest that were bred.
void CrossBreedController::FillShelf() {
  std::vector<int32_t> ids;
  for (const PlantBlueprint& species : Species().Plants())
    if (Data().IsPlantTypeUnlocked(species.type))
      ids.push_back(Data().GetOrCreatePlantIDForType(species.type));
  for (const PlantSaveData& bred : Data().LatestCrossBreeds()) ids.push_back(bred.id);
  // The views are built anew, so a pointer or reference to an old one is dead from here on.
  shelf_.clear();
  for (int32_t id : ids) shelf_.push_back(Make(id, {0, kShelfY}, kShelfScale));
  MoveShelf(0);
}

// It goes on gliding when it is let go.
void CrossBreedController::MoveShelf(float seconds) {
  // Ten plants are 14.5 long, 2.5 more than fits, so the row may shift by 1.25 to either side. Up
  // to eight fit, most is 0 and the row stays centred.
  const float length = kShelfStep * static_cast<float>(shelf_.size()),
              most = std::max(0.0f, (length - kShelfWidth) / 2);
  if (!isShelfHeld_) {
    shelfShift_ += shelfSpeed_ * seconds;
    // The exponential makes the glide fade equally fast at any frame rate.
    shelfSpeed_ *= std::exp(-4 * seconds);
  }
  shelfShift_ = Clamp(shelfShift_, -most, most);
  for (size_t i = 0; i < shelf_.size(); ++i)
    shelf_[i]->at.x = shelfShift_ + kShelfStep * (static_cast<float>(i) + 0.5f) - length / 2;
}

void CrossBreedController::OnFrame() {
  SceneController::OnFrame();
  Live(Time::DeltaTime());
  Paint();
}

// --- Fingers

void CrossBreedController::OnFingerHeld(const Finger& finger) {
  for (PlantView* plant : {current_.get(), partner_.get(), result_.get()})
    if (plant) plant->lookAt = finger.at;
  if (!isShelfHeld_) return;
  const float way = finger.at.x - shelfTouch_, seconds = std::max(0.001f, Time::DeltaTime());
  // shelfTouch_ stays where the finger came down until the pull is long enough, so small movements
  // add up and a slow drag counts as well.
  if (!isShelfPulled_ && std::abs(way) < kPull) return;
  isShelfPulled_ = true;
  shelfShift_ += way;
  shelfTouch_ = finger.at.x;
  shelfSpeed_ = Lerp(shelfSpeed_, way / seconds, Clamp01(seconds * 20));
}

void CrossBreedController::OnFingerUp(const Finger& finger, bool cancelled) {
  // The hold ends in any case, but a partner is chosen only by a tap: no pull and no cancelled
  // touch.
  if (std::exchange(isShelfHeld_, false) && !isShelfPulled_ && !cancelled) ChoosePartner(finger.at);
}

void CrossBreedController::OnFingerDown(const Finger& finger) {
  const Vector2 point = finger.at;
  // The lever comes first, then the plants in the machine, and what is left below kShelfTop
  // belongs to the shelf. A touch that gets past lever and plants also stops a gliding shelf.
  if (Distance(point, kLeverPlace) < 1.1f) return CrossBreedLeverPulled();
  for (PlantView* plant : {result_.get(), current_.get(), partner_.get()})
    if (plant && plant->Contains(point)) return Greet(*plant);
  isShelfHeld_ = point.y < kShelfTop;
  isShelfPulled_ = false;
  shelfTouch_ = point.x;
  shelfSpeed_ = 0;
}

// The nearest one.
void CrossBreedController::ChoosePartner(Vector2 at) {
  auto chosen =
      std::ranges::min_element(shelf_, {}, [&](const Plant& plant) { return std::abs(plant->at.x - at.x); });
  PlantView& plant = **chosen;
  // Beside the end of the row the nearest plant may still be far off, and then it isn't meant.
  if (std::abs(plant.at.x - at.x) > kShelfStep) return;
  Greet(plant);
  // The tapped plant has greeted by now, even if it can't be put in: the partner changes only in
  // Idle, and not for itself.
  if (state_ != State::Idle || plant.Data().id == partner_->Data().id) return;
  targetId_ = plant.Data().id;
  Sounds().Play("Switch");
  Enter(State::SwitchingTargetOut);
}

void CrossBreedController::Greet(PlantView& plant) {
  plant.Hop();
  CharacterVoice(Sounds(), plant.Species(), plant.Pitch(), false).PlayVoice(VoiceEffect::UniqueCall);
}

// A pull while a plant is on its way counts once it is there.
void CrossBreedController::CrossBreedLeverPulled() {
  if (state_ == State::Mixing || state_ == State::Revealing || state_ == State::MovingIn ||
      pendingCrossBreed_)
    return;
  // Only a note; Live starts the mixing in Idle. That lets a partner who is being switched finish
  // first.
  pendingCrossBreed_ = true;
  Sounds().Play("Lever");
}

// --- The machine

void CrossBreedController::Enter(State state) {
  state_ = state;
  stateTime_ = 0;
}

void CrossBreedController::PerformCrossBreed() {
  pendingCrossBreed_ = false;
  const PlantBlueprint* evolution =
      Species().EvolutionOf(current_->Data().baseType, partner_->Data().baseType);
  // This has to be asked before UnlockPlant. Once the species is unlocked, the same pair gives an
  // ordinary cross-breed.
  isNewSpecies_ = evolution && !Data().IsPlantTypeUnlocked(evolution->type);
  if (isNewSpecies_) Data().UnlockPlant(evolution->type);
  resultId_ = isNewSpecies_ ? Data().GetOrCreatePlantIDForType(evolution->type)
                            : Data().CreateNewCrossBreed(current_->Data().id, partner_->Data().id);
  // The result is the current plant from here on, while current_ still shows the parent that goes
  // into the mix.
  ChangeCurrentPlant(resultId_);
  Sounds().Play("Bubble");
  machine_.Start({current_->Colors().head, partner_->Colors().head});
  Enter(State::Mixing);
}

// Not everybody is glad to be there.
static ReactionEnum FirstReactionOf(const PlantView& plant) {
  // A bred plant has a personality of its own; the others take that of their species.
  const int32_t personality =
      plant.Data().isCrossBred ? plant.Data().personality : plant.Species().personality;
  return personality == 0   ? ReactionEnum::Puke
         : personality == 1 ? ReactionEnum::Surprised
                            : ReactionEnum::StationLike;
}

void CrossBreedController::RevealResult() {
  result_ = Make(resultId_, kChute, 0.2f);
  // Mixing left both turned by some large angle, and the partner is about to grow back upright in
  // its glass.
  partner_->spin = current_->spin = 0;
  particles_.Confetti(kChute, isNewSpecies_ ? 40 : 16, 5, 1.2f);
  Sounds().Play(isNewSpecies_ ? "New" : "Pop");
  // Only now does the shelf show the new plant; during the mixing it would give the surprise away.
  FillShelf();
  SaveData();
  Enter(State::Revealing);
}

void CrossBreedController::Live(float seconds) {
  stateTime_ += seconds;
  const float t = stateTime_;
  // A share of 0 is a plant at full size in its place, and 1 is one that has shrunk to nothing.
  // The back easing overshoots, which makes the share negative for a moment and the plant a little
  // too big.
  auto sink = [&](PlantView& plant, Vector2 place, float share) {
    plant.at = place - Vector2(0, 0.1f * share);
    plant.scale = kPlantScale * (1 - share);
    plant.isInAir = share > 0 && share < 1;
  };
  switch (state_) {
    case State::Idle:
      if (pendingCrossBreed_) PerformCrossBreed();
      break;
    case State::SwitchingTargetOut:
      sink(*partner_, kPartnerPlace, Clamp01(t / kSwitchTime));
      if (t < kSwitchTime) break;
      // It starts at scale 0, where the old one ended, so the exchange can't be seen.
      partner_ = Make(targetId_, kPartnerPlace, 0);
      Enter(State::SwitchingTargetIn);
      break;
    case State::SwitchingTargetIn:
      sink(*partner_, kPartnerPlace, 1 - EaseOut(Easing::kBack, Clamp01(t / kSwitchTime)));
      if (t >= kSwitchTime) Enter(State::Idle);
      break;
    case State::Mixing: {
      current_->spin = 300 * t * t;
      partner_->spin = -300 * t * t;
      // The plants shrink from 1.1 to 1.6 seconds, while the juice finishes rising over them.
      float share = Clamp01((t - 1.1f) / 0.5f);
      sink(*current_, kCurrentPlace, share);
      sink(*partner_, kPartnerPlace, share);
      // The chance grows with the length of the frame: at 60 frames a second it is 26 / 60, about
      // 0.43, which comes to some 26 pieces a second.
      if (Random::Value() < seconds * 26)
        particles_.Confetti({Random::Range(-4.6f, 4.4f), Random::Range(0.6f, 2.6f)}, 1, 1.2f, 1);
      if (t > kMixTime) RevealResult();
      break;
    }
    case State::Revealing: {
      float out = Clamp01(t / kWalkTime);
      result_->scale = 0.2f + (kPlantScale * 1.1f - 0.2f) * EaseOut(Easing::kCubic, out);
      // Sideways it moves evenly, downwards ever faster like a fall: halfway through, it has
      // dropped only a quarter of the 3.4.
      result_->at = {kChute.x + (kStage.x - kChute.x) * out,
                     kStage.y + (kChute.y - kStage.y) * (1 - out * out)};
      // isInAir still holds the value of the frame before, so the landing is noticed once. The new
      // value must be set after this test.
      if (result_->isInAir && out >= 1) {
        Greet(*result_);
        result_->Animate(FirstReactionOf(*result_));
        Sounds().Play("Happy");
      }
      result_->isInAir = out < 1;
      sink(*partner_, kPartnerPlace, 1 - EaseOut(Easing::kBack, Clamp01((t - 0.5f) / kSwitchTime)));
      if (t < kShowTime) break;
      if (isNewSpecies_) {
        // The state stays as it is until the other scene takes over, so this comes by in each
        // frame and must not ask again while a load is being prepared.
        if (!IsPreparingSceneLoad()) ShowNewSpecies();
        break;
      }
      // The move also empties result_, so the plant isn't ticked or painted twice.
      current_ = std::move(result_);
      Enter(State::MovingIn);
      break;
    }
    case State::MovingIn: {
      float way = EaseInOut(Easing::kQuadratic, Clamp01(t / kMoveTime));
      current_->at = kStage + (kCurrentPlace - kStage) * way +
                     Vector2(0, 3.4f * std::sin(way * std::numbers::pi_v<float>));
      current_->scale = kPlantScale;
      current_->isInAir = way < 1;
      if (t >= kMoveTime) Enter(State::Idle);
    }
  }
  // Now and then the two look somewhere else, more often than not at each other.
  if ((nextLook_ -= seconds) < 0) {
    nextLook_ = Random::Range(2.0f, 5.0f);
    current_->lookAt = Random::Value() > 0.4f ? kPartnerPlace + Vector2(0, 2) : Vector2(0, 3);
    partner_->lookAt = Random::Value() > 0.4f ? kCurrentPlace + Vector2(0, 2) : Vector2(3, 0);
  }
  for (PlantView* plant : {current_.get(), partner_.get(), result_.get()})
    if (plant) plant->Tick(seconds);
  MoveShelf(seconds);
  for (const Plant& plant : shelf_) plant->Tick(seconds);
  particles_.Tick(seconds);
  const bool works = state_ == State::Mixing;
  machine_.Tick(seconds, works);
  if (m_Lever) {
    // After a while it asks to be pulled.
    float hint = state_ == State::Idle && stateTime_ > 4
                     ? 9 * std::sin(stateTime_ * 9) * std::max(0.0f, std::sin(stateTime_ * 1.5f))
                     : 0;
    float wanted = works || pendingCrossBreed_ ? -70.0f : hint, now = m_Lever->LocalEulerAngles().z;
    // An angle of 290 is taken as -70; otherwise the lever would turn the long way round.
    if (now > 180) now -= 360;
    m_Lever->SetLocalEulerAngles({0, 0, now + (wanted - now) * Clamp01(seconds * 12)});
  }
  if (m_Machine)
    m_Machine->SetLocalPosition({works ? 0.05f * std::sin(stateTime_ * 60) : 0,
                                 works ? 0.03f * std::sin(stateTime_ * 47) : 0,
                                 m_Machine->LocalPosition().z});
}

// --- What is seen

void CrossBreedController::Paint() {
  PlantPainter behindGlass(*m_Plants);
  // While it moves in, the plant leaps in front of the machine and is painted further down with
  // the other painter; once there, it stands behind the glass.
  if (current_ && state_ != State::MovingIn) current_->Paint(behindGlass);
  if (partner_) partner_->Paint(behindGlass);
  machine_.PaintJuice(behindGlass);
  PlantPainter painter(*m_Front);
  machine_.PaintPipe(painter);
  machine_.PaintScreen(painter, m_Machine ? m_Machine->LocalPosition().XY() : Vector2());
  // Half the width that the camera sees, and 1 more so that plants at the edge don't vanish while
  // a part of them shows.
  const float seen = ItsCamera().orthographicSize * ItsCamera().Aspect() + 1;
  for (const Plant& plant : shelf_)
    if (std::abs(plant->at.x) < seen) plant->Paint(painter);
  if (result_) result_->Paint(painter);
  if (state_ == State::MovingIn) current_->Paint(painter);
  painter.SetPlace({});
  particles_.Paint(painter);
  behindGlass.Show();
  painter.Show();
}

}  // namespace Greenvat::Flat
