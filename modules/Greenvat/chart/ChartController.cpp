/*
 * Runs the scene in which a child chooses a plant from a board of all species. Setup() and
 * AddPlants() build the board, and LateSetup() selects the current plant and starts either a plain
 * zoom or the unveiling of a newly evolved one. Each Tick() updates tints, the plant in front and
 * the wobble, then either steps the state and reads input, or plays the leaving. The plant lists
 * hold bare pointers into chartPlants_, which owns the plants, so nothing may be taken out of it
 * while they are in use.
 */
#include "modules/Greenvat/chart/ChartController.h"

#include <algorithm>
#include <utility>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/chart/ChartOpener.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/game/Tracking.h"

using namespace engine;
using Hub = Greenvat::ParticleSystemHub;

namespace Greenvat {

static constexpr float kLineTime = 0.9f, kLeaveTime = 0.9f, kTall = 3;

static float PingPong(float time) { return 1 - std::abs(Repeat(time, 2) - 1); }

void ChartController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("board", board), f("rays", rays), f("slot", slot), f("ground", ground),
      f("currentCharacterAttachPoint", currentCharacterAttachPoint), f("infoBox", infoBox),
      f("linePrefab", linePrefab);
  f("window", window), f("firstPlace", firstPlace), f("spacing", spacing), f("columns", columns),
      f("crossBreedPlace", crossBreedPlace), f("standingPlace", standingPlace),
      f("characterSize", characterSize);
  f("endZoom", endZoom), f("zoomDuration", zoomDuration), f("delayDuration", delayDuration),
      f("particlesDuration", particlesDuration);
}

// --- The beginning

void ChartController::Setup() {
  SceneController::Setup();
  // The same time that Leave() takes, so that its movement can finish before the next scene loads.
  loadSceneDelay = kLeaveTime;
  chartPlantTouchReceiver_ = std::make_unique<ChartPlantTouchReceiver>();
  view_.Setup(board, window, {18, 20}, 13);
  inputController_ = std::make_unique<ChartInputController>(view_);
  sceneTransitionTintInfo_.StartTintTo(0, 1, normalTintCurve_);
  AddPlants();
}

void ChartController::AddPlants() {
  const PlantHub& hub = Game().Plants();
  ApplicationDataManager& data = Game().Data();
  for (size_t i = 0; i < hub.Plants().size(); ++i) {
    const PlantBlueprint& species = hub.Plants()[i];
    PlantSaveData plant(species);
    // Only unlocked species get a saved plant here; for a locked one nothing is created.
    if (data.IsPlantTypeUnlocked(species.type)) plant.id = data.GetOrCreatePlantIDForType(species.type);
    const int place = static_cast<int>(i);
    // Fills row by row: with 5 columns, plant 7 stands in column 2 of row 1, both counted from 0.
    // columns must not be 0.
    chartPlants_.push_back(
        std::make_unique<ChartPlant>(hub, plant,
                                     firstPlace + Vector2(spacing.x * static_cast<float>(place % columns),
                                                          -spacing.y * static_cast<float>(place / columns)),
                                     *board));
  }
  slot->SetActive(!data.LatestCrossBreeds().empty());
  if (data.LatestCrossBreeds().empty()) return;
  chartPlants_.push_back(
      std::make_unique<ChartPlant>(hub, data.LatestCrossBreeds().front(), crossBreedPlace, *board));
  xBreedChartPlant_ = chartPlants_.back().get();
  xBreedChartPlant_->isCrossBred = true;
}

void ChartController::LateSetup() {
  const PlantSaveData& current = Game().CurrentPlant();
  ChartPlant* shown = ChartPlantForID(current.baseType);
  // Unlocked before UpdatePlantVisibility(), which would otherwise still show it as a silhouette.
  if (shown) Game().Data().UnlockPlant(shown->type);
  if (xBreedChartPlant_ && Game().Data().IsOneOfLatestCrossBreeds(current.id)) shown = xBreedChartPlant_;
  UpdatePlantVisibility();
  if (shown) {
    // Read and cleared in one step, so that the unveiling happens once.
    const bool isNew = std::exchange(Game().openWithEvolvedPlant, false);
    SelectPlant(*shown, !isNew);
    // Has to follow SelectPlant(), which gives unlocked plants their normal look. The lines were
    // left out there as well; EnterEvolutionParticles() draws them when the plant is revealed.
    if (isNew) shown->ShowAsSilhouette();
    Enter(isNew ? State::ZoomingInForEvolve : State::ZoomingIn);
  }
  UpdateTints();
  // Starts from nothing; UpdateTints() lets it grow in the following frames. It comes after the
  // call above, which sets the scale too.
  if (xBreedChartPlant_) xBreedChartPlant_->SetScale(0);
}

// --- The board

ChartPlant* ChartController::ChartPlantForID(int32_t type) const {
  // The cross-bred plant is passed over, since it can have the same type as a species with its own
  // place on the board.
  const auto found = std::ranges::find_if(
      chartPlants_, [type](const auto& plant) { return plant->type == type && !plant->isCrossBred; });
  return found == chartPlants_.end() ? nullptr : found->get();
}

ChartPlant* ChartController::PlantAtPosition(const Vector2& at) const {
  const auto found = std::ranges::find_if(chartPlants_, [&](const auto& plant) { return plant->Covers(at); });
  return found == chartPlants_.end() ? nullptr : found->get();
}

bool ChartController::IsUnlocked(const ChartPlant& plant) const {
  return plant.isCrossBred || Game().Data().IsPlantTypeUnlocked(plant.type);
}

void ChartController::SelectPlant(ChartPlant& plant, bool drawLines) {
  if (selectedPlant_ == &plant) return;
  selectionTime_ = 0;
  if (selectedPlant_) {
    selectedPlant_->SetNormalMaterial();
    selectedPlant_->Release();
    releasedPlants_.push_back(selectedPlant_);
  }
  if (drawLines && &plant != xBreedChartPlant_) {
    // First, because it sets the line count back to 0 and fades out the former targets, which the
    // next two calls then fill anew.
    UndrawLines();
    HighlightEvolvables(plant);
    DrawLinesForPlant(plant);
  }
  selectedPlant_ = &plant;
  // A plant chosen again while still shrinking back must leave this list, or UpdateHover() would
  // pull against the wobble.
  std::erase(releasedPlants_, &plant);
  rays->SetLocalPosition({plant.Place().x, plant.Place().y, 0});
  infoBox->AnimateIn();
  infoBox->PopulateWithPlantBlueprint(Game().Plants(), Game().Plants().BlueprintOf(plant.type),
                                      plant.isCrossBred);
  UpdatePlantVisibility();
  view_.StartFollow(plant.Place());
  cameraState_ = CameraState::Centering;
}

void ChartController::UpdatePlantVisibility() const {
  for (const auto& plant : chartPlants_)
    if (std::ranges::count(fading_, plant.get()) == 0)
      IsUnlocked(*plant) ? plant->SetNormalMaterial() : plant->ShowAsSilhouette();
}

// By care, and together with somebody else; who is reached in both ways stands there once.
std::vector<int32_t> ChartController::EvolutionsOf(const ChartPlant& plant) const {
  const PlantHub& hub = Game().Plants();
  std::vector<int32_t> types;
  const auto add = [&types](int32_t type) {
    if (!std::ranges::count(types, type)) types.push_back(type);
  };
  for (const EvolutionInfo& evolution : hub.BlueprintOf(plant.type).evolutions) add(evolution.evolvesTo);
  // Cross-breeding is stored with the result and not with the parents, so all species have to be
  // searched for this one.
  for (const PlantBlueprint& result : hub.Plants())
    if (result.crossBreedA == plant.type || result.crossBreedB == plant.type) add(result.type);
  return types;
}

void ChartController::HighlightEvolvables(const ChartPlant& plant) {
  for (int32_t type : EvolutionsOf(plant)) {
    ChartPlant* target = ChartPlantForID(type);
    if (!target) continue;
    // Only locked ones are remembered, because only they have a highlight for UndrawLines() to
    // take back.
    if (!IsUnlocked(*target)) evolvableFromCurrent_.push_back(target);
    FadePlant(*target, true);  // who is known only hops
  }
}

void ChartController::FadePlant(ChartPlant& plant, bool fadeIn) {
  const bool wasFading = std::ranges::count(fading_, &plant) > 0;
  if (!wasFading) fading_.push_back(&plant);
  // A tint of 1 is the plain shadow and 0 the full highlight. A plant already on its way gets -1
  // in place of a starting amount, so that it is not set back to either end.
  plant.tintAnimationInfo.StartTintTo(fadeIn ? 0 : 1,
                                      wasFading ? -1
                                      : fadeIn  ? 1
                                                : 0,
                                      fadeIn ? transitionInTintCurve_ : normalTintCurve_);
  if (!IsUnlocked(plant)) plant.SetHighlight(plant.tintAnimationInfo.tintAmount);
}

// Around those between, by turns on either side and each farther out than the one before.
void ChartController::DrawLinesForPlant(const ChartPlant& plant) {
  for (int32_t type : EvolutionsOf(plant)) {
    const ChartPlant* target = ChartPlantForID(type);
    if (!target || target == &plant) continue;
    // Lines are kept and used again; a new one is made only when more are needed than ever before.
    if (activeLines_ == linePool_.size())
      linePool_.push_back(Instantiate(&*linePrefab, &*board)->Get<ChartLine>());
    const Vector2 way = target->Place() - plant.Place();
    // Between two of one row there is no room for an arrow.
    const bool isNext = std::abs(way.x) < 1.1f * spacing.x && std::abs(way.y) < 1.1f * spacing.y &&
                        std::abs(way.y) > 0.1f * spacing.y;
    const float side = activeLines_ % 2 ? -1.0f : 1.0f,
                far = isNext ? 0.4f : 4.5f + 0.8f * static_cast<float>(activeLines_ / 2);
    // The way turned by a quarter circle and brought to length 1: (3, 4) becomes (-0.8, 0.6), then
    // is stretched by the bend.
    linePool_[activeLines_++]->SetPositions(plant.Place(), target->Place(),
                                            Vector2(-way.y, way.x).Normalized() * (far * side));
  }
}

void ChartController::UndrawLines() {
  for (const Ref<ChartLine>& line : linePool_) line->Owner().SetActive(false);
  activeLines_ = 0;
  // The list is emptied in the same step, so the next selection begins with a clean one.
  for (ChartPlant* plant : std::exchange(evolvableFromCurrent_, {})) FadePlant(*plant, false);
}

// --- Each frame

void ChartController::Enter(State state) {
  state_ = state;
  inState_ = 0;
  // Zoom() blends from here, so a new state goes on from the present zoom without a jump.
  startZoom_ = view_.Zoom();
  // During the unveiling fingers are ignored, until its particles are over.
  inputController_->shouldReceiveTouch =
      state == State::Normal || state == State::ZoomingIn || state == State::LineAfterEvolution;
  if (state == State::EvolutionParticles) EnterEvolutionParticles();
}

void ChartController::EnterEvolutionParticles() {
  const Vector2 at = selectedPlant_->Place();
  const Vector3 place = board->TransformPoint({at.x, at.y, -2});
  Sounds().PlayEffect("evoAddToChart");
  Hub::Play(&Hub::seedPoof, place, selectedPlant_->Height() > kTall ? 2 : 1);
  Hub::Play(&Hub::nutritionTriggerParticles, place, 2);
  selectedPlant_->SetNormalMaterial();
  // The highlights and lines that LateSetup() held back, so as not to give the new plant away.
  HighlightEvolvables(*selectedPlant_);
  DrawLinesForPlant(*selectedPlant_);
}

void ChartController::Zoom() {
  // Goes by the time in the state and not by frames, and rests at endZoom afterwards. zoomDuration
  // must not be 0.
  view_.SetZoom(Lerp(startZoom_, endZoom, SmoothStep(0, 1, inState_ / zoomDuration)));
}

void ChartController::Step() {
  inState_ += seconds_;
  switch (state_) {
    case State::Normal:
      break;
    case State::ZoomingIn:
      Zoom();
      // A finger cuts this zoom short; the one for a new plant runs to its end.
      if (inState_ >= zoomDuration || inputController_->HasInput()) Enter(State::Normal);
      break;
    case State::ZoomingInForEvolve:
      Zoom();
      if (inState_ >= zoomDuration) Enter(State::DelayParticles);
      break;
    case State::DelayParticles:
      if (inState_ > delayDuration) Enter(State::EvolutionParticles);
      break;
    case State::EvolutionParticles:
      if (inState_ > particlesDuration) Enter(State::LineAfterEvolution);
      break;
    case State::LineAfterEvolution:
      if (inState_ <= kLineTime) break;
      Enter(State::Normal);
      // Fading plants were passed over before; this sets the look of those that have finished
      // since.
      UpdatePlantVisibility();
  }
  for (size_t i = 0; i < activeLines_; ++i) linePool_[i]->Tick(seconds_);
}

void ChartController::Tick() {
  // Taken first, because the methods below all read this one value.
  seconds_ = Time::DeltaTime();
  selectionTime_ += seconds_;
  chartPlantTouchReceiver_->Tick();
  UpdateTints();
  // Before the leaving is checked, so a switch that has begun still goes on while the board
  // leaves.
  UpdateCharacterSwitch();
  WobbleSelected();
  if (IsPreparingSceneLoad()) {
    Leave();
  } else {
    Step();
    // False means that no tap is under way, so no plant may stay raised.
    if (!HandleInput()) Hover(nullptr);
  }
  // After the input, so that a plant just touched or let go moves in the same frame; the board
  // itself is placed last.
  UpdateHover();
  view_.Update();
}

// Returns true while a tap is under way, and then sets the hover itself. The other paths move the
// view and return false.
bool ChartController::HandleInput() {
  ChartInputController& input = *inputController_;
  if (!input.HasInput()) {
    // After a selection the view travels to the plant until a drag or pinch takes over; then it
    // glides freely.
    if (cameraState_ == CameraState::Centering) {
      view_.UpdateFollowing(seconds_);
    } else {
      view_.SpringBack(seconds_);
      view_.Glide(seconds_);
    }
    return false;
  }
  if (!input.IsTapping()) {
    cameraState_ = CameraState::Normal;
    if (input.IsPinching())
      view_.ZoomTowards(input.GetZoom());
    else
      view_.SpringBack(seconds_);
    view_.PanTo(input.GetCenter(), seconds_);
    input.UnretainReleases();
    return false;
  }
  ChartPlant* plant = PlantAtPosition(input.GetTapPosition());
  // A locked plant counts as empty board: it is neither raised nor chosen.
  if (plant && !IsUnlocked(*plant)) plant = nullptr;
  // Read before UnretainReleases(), which lets go of the ended touches.
  const bool isReleased = input.IsTapReleased();
  input.UnretainReleases();
  Hover(isReleased ? nullptr : plant);
  if (!plant || !isReleased) return true;
  Sounds().PlayEffect("chartPlantUp");
  SelectPlant(*plant, true);
  Game().savedNurtureEffect = NurtureEffectType::None;
  // Without an id nothing has been saved for this species yet, so it is created on the first
  // choice.
  const int32_t id = plant->id ? plant->id : Game().Data().GetOrCreatePlantIDForType(plant->type);
  Game().ChangeSavedCurrentPlant(id);
  SetCurrentPlant(Game().CurrentPlant());
  return true;
}

void ChartController::Hover(ChartPlant* plant) {
  if (plant == hoverPlant_) return;
  // The selected plant is left out, because WobbleSelected() already moves it and shrinking back
  // would work against that.
  if (hoverPlant_ && hoverPlant_ != selectedPlant_) {
    hoverPlant_->Release();
    releasedPlants_.push_back(hoverPlant_);
  }
  hoverPlant_ = plant;
  if (!plant) return;
  std::erase(releasedPlants_, plant);
  Sounds().PlayEffect("chartPlantDown");
}

void ChartController::UpdateHover() {
  // The part of the way depends on the frame time: at 0.016 seconds it is about a quarter.
  if (hoverPlant_) hoverPlant_->GrowTowards(1.18f, seconds_ * 16);
  for (ChartPlant* plant : releasedPlants_) plant->ReturnOriginalValues(seconds_);
  std::erase_if(releasedPlants_, [](const ChartPlant* plant) { return plant->IsAtOriginalPosition(); });
}

// Shadows take on their colours as the board appears, and lose them as it goes.
void ChartController::UpdateTints() {
  TintAnimationInfo& all = sceneTransitionTintInfo_;
  if (all.isActive) {
    all.Update(seconds_);
    const bool isRevealing = state_ == State::ZoomingInForEvolve || state_ == State::DelayParticles;
    for (const auto& plant : chartPlants_)
      if (IsUnlocked(*plant) && !(isRevealing && plant.get() == selectedPlant_))
        plant->SetTintAmount(all.tintAmount);
    // Leaving shrinks it to 0.2 as the tint reaches 1; arriving, it grows along its own curve.
    if (xBreedChartPlant_)
      xBreedChartPlant_->SetScale(IsPreparingSceneLoad() ? 1 - 0.8f * all.tintAmount
                                                         : xBreedScaleInCurve_(all.SinceStart()));
  }
  for (ChartPlant* plant : fading_) {
    TintAnimationInfo& own = plant->tintAnimationInfo;
    own.Update(seconds_);
    if (!IsUnlocked(*plant)) plant->SetHighlight(own.tintAmount);
    // Hovered and selected plants get their size elsewhere, so the hop must not overwrite it.
    if (plant != hoverPlant_ && plant != selectedPlant_)
      plant->SetScale(silhouetteScaleCurve_(own.SinceStart()));
  }
  // A locked plant that is lit up stays here at a tint of 0, which keeps UpdatePlantVisibility()
  // from darkening it. It goes once it has faded back to 1; an unlocked one goes as soon as its
  // hop is over.
  std::erase_if(fading_, [this](const ChartPlant* plant) {
    return !plant->tintAnimationInfo.isActive &&
           (plant->tintAnimationInfo.tintAmount >= 1 || IsUnlocked(*plant));
  });
}

void ChartController::WobbleSelected() {
  if (!selectedPlant_) return;
  static const Quaternion kLeft = Quaternion::AngleAxis(20, Vector3(0.2f, 0.6f, -0.2f).Normalized()),
                          kRight = Quaternion::AngleAxis(-20, Vector3(0.3f, 0.6f, -0.1f).Normalized());
  // The wobble grows from nothing over two seconds, so a newly chosen plant does not jump into it.
  const float time = selectionTime_ + 0.5f, blends = Clamp01(selectionTime_ * 0.5f);
  // Once up and down takes 2 / 0.8 = 2.5 seconds, while the sway below takes 2 / 0.25 = 8.
  const float up = selectedUpDownCurve_(PingPong(time * 0.8f));
  const Quaternion sways = Slerp(kLeft, kRight, selectedRotationCurve_(PingPong(time * 0.25f)));
  // At full strength the height runs from -0.2 to 0.15 as the curve goes from 0 to 1.
  selectedPlant_->UpdateSelectionWobble(blends * (-0.2f + 0.35f * Clamp01(up)), 1.05f,
                                        Slerp(Quaternion(), sways, blends), seconds_);
  rays->SetLocalEulerAngles({0, 0, time * 12});
}

// --- Leaving

void ChartController::OnFadeOutStart() {
  ChartOpener::shouldMoveUpCurtain = true;
  if (Game().previousLoadedSceneName == "Lab")
    Tracking::SendEvent("[In-App]-Select Plant", {"Plant Name", currentPlant->Species().name});
  leaving_ = 0;
  // Leave() blends from this zoom, so it is taken once, at the start.
  startZoom_ = view_.Zoom();
  UndrawLines();
  sceneTransitionTintInfo_.StartTintTo(1, -1, Curve::Linear(0, 1));
  // The ground gives way below it.
  CollisionManager::Instance()->sceneBounds.center.y -= 30;
  // Puts the plant into the air state, so that it drops with the lowered floor.
  currentPlant->Movement().ForceJumpState();
}

void ChartController::Leave() {
  leaving_ += seconds_;
  const float share = SmoothStep(0, 1, leaving_ / kLeaveTime);
  view_.SetZoom(Lerp(startZoom_, 1, share));
  SetAmbientVolume(1 - 1.2f * share);
  // Aims at the middle of the window, where the whole board sits centred at the zoom of 1 that is
  // reached at the end.
  view_.StartFollow(window);
  view_.UpdateFollowing(seconds_);
  // Squared, so it sinks slowly at first: at half the share it is 7.5 down, at the end 30.
  ground->SetLocalPosition({0, -30 * share * share, 0});
  if (leaving_ > kLeaveTime / 2) infoBox->AnimateOut();
}

// --- Who stands before it

// The one before goes back to where it came from, and the new one comes from there.
void ChartController::SetCurrentPlant(const PlantSaveData& plant) {
  // With nobody there yet, nobody has to go away first.
  if (!currentPlant) return PerformCharacterSwitch(plant);
  characterSwitchingInfo_.newPlant = plant;
  // A choice made during a switch only replaces the plant to come. The walk is not started again,
  // and the last choice wins.
  if (std::exchange(characterSwitchingInfo_.isSwitchingPlant, true)) return;
  characterSwitchingInfo_.time = 0;
  characterSwitchingInfo_.characterStartPosition = currentPlant->Movement().position;
}

void ChartController::UpdateCharacterSwitch() {
  CharacterSwitchingInfo& info = characterSwitchingInfo_;
  if (!info.isSwitchingPlant) return;
  info.time += seconds_;
  const float share = Clamp01(info.time / info.duration);
  // Set directly each frame, so it arrives after info.duration whatever its own speed.
  currentPlant->Movement().position =
      Lerp(info.characterStartPosition, currentCharacterAttachPoint->Position(), info.curve(share));
  if (share < 1) return;
  // Cleared before the new plant is made, so the next choice starts a walk of its own.
  info.isSwitchingPlant = false;
  PerformCharacterSwitch(info.newPlant);
}

void ChartController::PerformCharacterSwitch(const PlantSaveData& plant) {
  // Made at the attach point, where the old plant has just arrived, so the exchange happens in one
  // place.
  ReplacePlant(CharacterPlant::Make(plant, currentCharacterAttachPoint->Position()));
  currentPlant->size = characterSize;
  currentPlant->StandByChart();
  CharacterMovement& movement = currentPlant->Movement();
  movement.SetLocomotion(std::make_unique<FollowPositionLocomotion>());
  // Sound only because of the line above: with another controller in place, the cast to a
  // reference would throw.
  dynamic_cast<FollowPositionLocomotion&>(movement.Locomotion()).SetTarget(standingPlace);
  // Slow plants are helped along: a maximum speed of 10 gives 1.5, while 15 or more gives 1, so
  // none is slowed down.
  movement.speedBoostModifier = std::max(15 / movement.maxSpeed, 1.0f);
  // The plant that stands there as the scene opens is silent; those chosen later call out.
  if (std::exchange(hasFirstSelect_, true)) currentPlant->Voice().PlayVoice(VoiceEffect::UniqueCall);
}

}  // namespace Greenvat
