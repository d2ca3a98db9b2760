/*
 * Grows a plant in a pot piece by piece, keeps it in step with the saved progress and lets it
 * react to touches and passing plants. Plant loads all that the pieces depend on, and Setup then
 * builds the saved height at once, while later growth goes through Grow, a short delay and
 * PerformGrow. Saved growthProgress is the goal and the number of segments is what stands; Tick
 * closes the gap one piece at a time. LateTick stacks the pieces from the bottom up, so the order
 * in segments matters throughout.
 */
#include "modules/Greenvat/pots/PottedPlant.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/figure/CrossBreedManager.h"
#include "modules/Greenvat/game/Tracking.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kPokeReach = 1.5f, kPokeDelay = 0.1f, kPokeIncrease = 1.1f;
static constexpr int kPokeLevels = 10;

PottedPlant::PottedPlant() = default;
PottedPlant::~PottedPlant() = default;

// Looked up anew on each call, so changes that others make to the pot's entry are seen here.
PotSaveData& PottedPlant::Save() const { return Game().Data().Pots().at(Id()); }

bool PottedPlant::HasReachedMaxGrowth() const { return Save().growthProgress >= maxPottedPlantGrowHeight_; }

// x is the time since the last growth, y the whole wait for the next. With 30 and 120, 90 seconds
// are left.
Vector2 PottedPlant::SecondsLeftToGrowNextSegment() const {
  return {static_cast<float>(Timestamp::Now() - Save().lastGrownTimestamp),
          static_cast<float>(PotSaveData::SecondsToGrowToNextLevel(Save().growthProgress))};
}

void PottedPlant::Track(const std::string& event, const std::vector<std::string>& more) const {
  // Names and values alternate in this list, and more has to keep to that. Positions are sent from
  // 1, so potID 0 is sent as 1.
  std::vector<std::string> all{"Plant Name", plantBlueprint_->name, "Pot Position",
                               std::to_string(potID + 1)};
  all.insert(all.end(), more.begin(), more.end());
  Tracking::SendEvent("[In-App]-" + event, all);
}

// --- Coming and going

void PottedPlant::Setup() {
  if (!Plant(Save().plantID)) return;
  // Comes before the loop, so that pieces earned in the meantime are built at once, without the
  // growth animation. The loop ends because the progress is capped at the greatest height and each
  // pass adds one piece.
  UpdateGrowthProgressBasedOnTime();
  while (static_cast<int32_t>(segments.size()) < Save().growthProgress) AddNewSegment();
  LateTick();
  ApplySilhouette();
}

void PottedPlant::OnFocus(bool focused) {
  // Only the saved progress changes here. Tick then finds more progress than pieces and lets the
  // missing ones grow.
  if (focused && HasPlant()) UpdateGrowthProgressBasedOnTime();
}

bool PottedPlant::Plant(int32_t plantID) {
  const PlantSaveData* plant = Game().Data().GetDataForPlantId(plantID);
  if (!plant) return false;
  const PlantHub& hub = Game().Plants();
  // The seed depends only on the plant, its base type and the pot, so the same plant in the same
  // pot starts from the same draws each time. Plant 12 of base type 3 in pot 2 gets 17.
  random_ = RandomSource(static_cast<uint64_t>(plant->id + potID + plant->baseType));
  plantSaveData_ = *plant;
  plantBlueprint_ = &hub.BlueprintOf(plant->baseType);
  blueprint_ = plantBlueprint_->pottedPlantBlueprint.Get();
  if (!blueprint_) return false;
  // The tally of what the pot bears starts again with the plant, as each new piece is filled
  // according to it.
  potDNA_ = {};
  plantDNA_.UpdateDNA(*plant, *plantBlueprint_);
  materialCache_.Setup(hub.PottedPlantMaterial(), blueprint_->swayModifier,
                       hub.ColorsOf(plant->colorSetIndex));
  eyeSeed_ = static_cast<uint32_t>(Random::Range(1, 1 << 30));
  // Needs the blueprint and the plant's data, which are set above.
  maxPottedPlantGrowHeight_ = ComputeMaxGrowHeight();
  state_ = State::Idle;
  return true;
}

void PottedPlant::PotPlantID(int32_t plantID, int32_t count) {
  RemoveCurrentPlant();
  if (!Plant(plantID)) return;
  // In an empty pot Grow sets growTime_ to 0, so the next Tick can place the first piece. The
  // others follow one by one until they match count, or the greatest height if that is less.
  Grow();
  Save().PlantNew(plantID, 0, Timestamp::Now());
  SetGrowthProgress(count);
}

void PottedPlant::RemoveCurrentPlant() {
  for (const auto& segment : segments)
    ParticleSystemHub::Play(&ParticleSystemHub::pottedPlantSegmentRemovalParticles,
                            segment->GetBasePosition(), Random::Range(0.5f, 1.0f));
  // These were made with references to the segments, so they go first.
  interactedObjects_.clear();
  segments.clear();
  blueprint_ = nullptr;
  // Below zero means that no piece is due.
  growTime_ = -1;
  endPrepareGrow_ = false;
  state_ = State::None;
}

// --- How high it is

static float HeightOf(const SceneObject& look, float size) {
  // With the locator 2 above the base and a size of 0.5, the height is 0.5 * 1.05 * 2 = 1.05.
  // Without a locator it is 0.5 * 1.9 = 0.95.
  const Ref<SceneObject> pivot = look.FindBelow("locator_top");
  static constexpr float kHead = 1.9f;  // the plants themselves, from their bellies up
  return size * (pivot ? 1.05f * std::abs(pivot->Position().y - look.Position().y) : kHead);
}

// As many pieces as there is room for above the pot.
int32_t PottedPlant::ComputeMaxGrowHeight() {
  static constexpr float kShare = 0.92f;
  const auto height = [](const PottedPlantSegmentBlueprint& kind) {
    // The tallest template counts, since any of them may be chosen. The floor of 0.1 keeps the
    // height from being zero where it is a divisor.
    float most = 0.1f;
    for (const Ref<SceneObject>& look : kind.templates) most = std::max(most, HeightOf(*look, kind.size));
    return most;
  };
  float scale = blueprint_->silhouetteModifier.GetApproxScaleFactor();
  if (plantSaveData_.isCrossBred)
    scale *= CrossBreedManager::GetSizeChangeBasedOnInfluenceType(plantSaveData_, InfluenceType::Size);
  const float ceiling = CollisionManager::Instance()->sceneBounds.Max().y,
              room = kShare * (ceiling - growingPivot->Position().y) -
                     scale * (height(blueprint_->bottomSegmentBlueprint) +
                              height(blueprint_->topSegmentBlueprint));
  // The 2 are the bottom and the top piece, which are counted even without room. If the room is
  // 6.2 and a middle piece takes 1.5, 4 fit whole and the result is 6.
  return 2 + std::max(0, static_cast<int32_t>(room / (scale * height(blueprint_->middleSegmentBlueprint))));
}

void PottedPlant::SetGrowthProgress(int32_t growthProgress) {
  // Read before the progress changes, so that the event is sent only on the step to full height
  // and not on later calls.
  const bool wasWhole = HasReachedMaxGrowth();
  Save().growthProgress = std::min(growthProgress, maxPottedPlantGrowHeight_);
  if (!wasWhole && HasReachedMaxGrowth()) Track("Potted Plant Max");
}

void PottedPlant::UpdateGrowthProgressBasedOnTime() {
  // Worked out on a copy, so that the new progress goes through SetGrowthProgress with its cap and
  // its event.
  PotSaveData reached = Save();
  reached.UpdateGrowthProgressBasedOnTime(Timestamp::Now(), maxPottedPlantGrowHeight_);
  Save().lastGrownTimestamp = reached.lastGrownTimestamp;
  SetGrowthProgress(reached.growthProgress);
}

// --- Growing

void PottedPlant::Grow() {
  // The newest piece is at index 1, or at 0 while it is the only one; the comparison gives that
  // index.
  const bool isBusy = growTime_ >= 0 || (!segments.empty() && segments[segments.size() > 1]->IsGrowing());
  const int32_t count = static_cast<int32_t>(segments.size());
  if (isBusy || !HasPlant() || count >= maxPottedPlantGrowHeight_) return;
  state_ = State::Growing;
  // With 3 pieces and a saved progress of 3 the goal becomes 4. A goal of 6 that hasn't been
  // reached yet stays 6.
  SetGrowthProgress(std::max(Save().growthProgress, count + 1));
  Save().lastGrownTimestamp = Timestamp::Now();
  // The delay leaves time for the bottom piece to get ready. The first piece has nothing below it
  // and needs none.
  growTime_ = segments.empty() ? 0 : Random::Range(0.5f, 1.0f);
  if (!segments.empty()) {
    endPrepareGrow_ = true;
    segments.front()->PrepareGrow();
  }
  Sounds().PlayEffect("plantFootstepsMedium", Owner().Position());
}

void PottedPlant::PerformGrow() {
  AddNewSegment();
  // The new piece changes the silhouette of the whole stem. Each segment is set to the start of
  // the blend, and a time of 0 sets AnimateSilhouette going.
  ApplySilhouette();
  for (const auto& segment : segments) segment->AnimateSillhouete(0);
  sillhoueteAnimationTime_ = 0;
  AnimateGrowth(segments.size() > 1 ? 1 : 0);
}

// Those above the new one are pushed up, one after the other.
void PottedPlant::AnimateGrowth(size_t newIndex) {
  Sounds().PlayEffect("labPottedPlantGrow", segments[newIndex]->GetBasePosition());
  segments[newIndex]->Grow();
  const float all = static_cast<float>(segments.size());
  for (size_t i = newIndex + 1; i < segments.size(); ++i) {
    // With 5 pieces and the new one at 1, those at 2, 3 and 4 get an x of 0, 0.33 and 0.67, and so
    // first arguments of 0, 0.17 and 0.33.
    const float above = static_cast<float>(i - newIndex - 1),
                x = Clamp01(above / std::max(1.0f, all - static_cast<float>(newIndex) - 1));
    segments[i]->PlayGrowReaction(x * all / 10, 1 + x);
    segments[i]->AnimateHappyReaction();
  }
  // Clears the flag as it reads it, so PrepareGrowEnd answers each PrepareGrow once.
  if (std::exchange(endPrepareGrow_, false)) segments.front()->PrepareGrowEnd();
}

const SceneObject& PottedPlant::TemplateOf(size_t count) {
  const auto& templates = blueprint_->GetSegmentBlueprint(count).templates;
  // A pattern of zero or more decides without a random draw. Numbers past the end wrap round: 4
  // with 3 templates gives 1. The list must not be empty.
  const int wanted = blueprint_->TemplateByPattern(count), all = static_cast<int>(templates.size());
  const int chosen = wanted >= 0 ? wanted : random_.Range(0, all);
  return *templates.at(static_cast<size_t>(chosen % all));
}

void PottedPlant::AddNewSegment() {
  // The number of pieces before this one decides its kind and template, so it is the order of
  // growth and not the place on the stem.
  const size_t count = segments.size();
  const PottedPlantSegmentEnum kind = blueprint_->KindOf(count);
  const PottedPlantSegmentBlueprint& pieces = blueprint_->GetSegmentBlueprint(count);
  const PlantHub& hub = Game().Plants();
  auto segment = std::make_unique<PottedPlantSegment>(*blueprint_, kind, TemplateOf(count), pieces.size,
                                                      pieces.startRotation, Owner());
  const bool isFigure = kind == PottedPlantSegmentEnum::Top;
  materialCache_.Dye(segment->Look(),
                     isFigure ? hub.ColorsOf(plantBlueprint_->colorSetIndex) : hub.StemColors(), isFigure);
  // A copy, so that the overrides of this blueprint stay out of the hub's shared animations.
  PottedPlantSegmentAnimationOverride animations = hub.SegmentAnimations()->animations;
  animations.Set(blueprint_->overrideAnimation);
  segment->SetAnimations(animations);
  // Comes before Dress, which covers all renderers below the segment's object, so that what is
  // attached there gets the material too.
  PopulateSegmentWithAccessories(*segment);
  materialCache_.Dress(segment->Object(), kind);
  if (plantSaveData_.isCrossBred)
    CrossBreedManager::LoadPottedPlantBreedData(*segment, static_cast<int>(count), plantSaveData_,
                                                *plantBlueprint_);
  // The first piece stays at the bottom and each later one goes in just above it. Four pieces
  // added as 0, 1, 2, 3 stand as 0, 3, 2, 1, so the second one stays on top.
  segments.insert(segments.begin() + (count == 0 ? 0 : 1), std::move(segment));
}

// --- What it bears

void PottedPlant::PopulateSegmentWithAccessories(PottedPlantSegment& segment) {
  const int places = static_cast<int>(segment.AttachmentPoints().size());
  potDNA_.attachmentPointsCount += static_cast<float>(places);
  // The goal is for the whole pot so far. With a usage of 0.5 and 8 places, 4 accessories are
  // expected; if 2 are there, 2 remain for this piece.
  const float expected = std::floor(plantDNA_.GetAccessoryUsage() * potDNA_.attachmentPointsCount),
              remaining = std::floor(expected - potDNA_.accessoriesCount);
  int target = static_cast<int>(remaining);
  // From the third piece on they stand between bottom and top and are filled more sparingly. With
  // 5 remaining f is 0.8, and an r1 of 0.5 gives 0.9 * 5 = 4.5, cut to 4. Then the blueprint's
  // chance may make it 0, and its limit may lower it.
  if (segments.size() >= 2) {
    const float f = 1 - 0.2f * Clamp01(remaining / 5), r1 = random_.Value(), r2 = random_.Value();
    target = static_cast<int>((f + (1 - f) * r1) * remaining);
    target = r2 > blueprint_->probabilityOfAccessoryInMiddleSegment
                 ? 0
                 : std::min(target, blueprint_->maxAccessorySpawnInMiddleSegment);
  }
  // MostWanted is asked again each time, because each attached accessory shifts the tally. A
  // negative target adds nothing.
  for (int i = 0; i < std::min(target, places); ++i)
    if (const AccessoryBlueprint* wanted = MostWanted(segment))
      if (AttachmentPoint* point = segment.GetRandomAvailableAttachmentPointForAccessory(*wanted, random_))
        AttachAccessory(segment, *wanted, *point, eyeSeed_);
  AttachPrefilled(segment);
}

const AccessoryBlueprint* PottedPlant::MostWanted(const PottedPlantSegment& segment) {
  static constexpr float kFavoured = 0.6f;
  const AccessoryBlueprint* best = nullptr;
  float most = -1;
  for (const AccessoryDNA& wanted : plantDNA_.accessoriesDNA) {
    const AccessoryBlueprint* accessory = Game().Plants().Accessories()->IDToBlueprint(wanted.accessoryID);
    const auto takes = [&](const auto& point) { return point->type == accessory->attachmentPointType; };
    if (!accessory || !std::ranges::any_of(segment.AttachmentPoints(), takes)) continue;
    float score = potDNA_.Lacks(wanted, plantDNA_.accessoriesCount);
    // Doubling widens the gap either way: a lack of 0.1 becomes 0.2, but a surplus of -0.1 becomes
    // -0.2. This keeps the choice from always following the plain order.
    if (random_.Value() > kFavoured) score *= 2;
    // On a tie the earlier accessory stays.
    if (score <= most) continue;
    most = score;
    best = accessory;
  }
  return best;
}

// Its faces: each mouth, and the eyes that are sure or lucky.
void PottedPlant::AttachPrefilled(PottedPlantSegment& segment) {
  // Drawn once for the segment, for the mode in which its eyes keep the same seed.
  const uint32_t phase = static_cast<uint32_t>(Random::Range(1, 1 << 30));
  for (size_t i = 0; i < segment.AttachmentPoints().size(); ++i) {  // it may bring more
    AttachmentPoint* point = segment.AttachmentPoints()[i].get();
    const bool isEye = point->type == AttachmentPointType::Eye;
    if (!point->IsFace()) continue;
    const bool fills = point->prefilled || (isEye && random_.Value() < blueprint_->eyePrefilledProbability);
    SceneObject& place = *point->transform;
    // Done before the checks below, so faces that stay empty or are already filled are scaled too.
    place.SetLocalScale(place.LocalScale() *
                        (isEye ? blueprint_->eyeScaleMultiplier : blueprint_->mouthScaleMultiplier));
    if (!fills || point->HasAccessory()) continue;
    const int32_t bred = isEye ? plantSaveData_.eyeID : plantSaveData_.mouthID,
                  own = isEye ? plantBlueprint_->eyeAccessory : plantBlueprint_->mouthAccessory;
    // A bred ID of 0 falls back to the accessory of the species.
    const AccessoryBlueprint* accessory = Game().Plants().Accessories()->IDToBlueprint(bred ? bred : own);
    if (!accessory) continue;
    // Unless a mode below changes it, all faces of the plant share this seed. VerticalOffset adds
    // the number of pieces already standing, so a seed of 100 becomes 102 for the third piece.
    uint32_t seed = eyeSeed_;
    if (plantBlueprint_->eyePlayback == EyePlaybacksMode::FullRandom)
      seed = static_cast<uint32_t>(Random::Range(1, 1 << 30));
    if (plantBlueprint_->eyePlayback == EyePlaybacksMode::VerticalOffset)
      seed += static_cast<uint32_t>(segments.size());
    if (plantBlueprint_->eyePlayback == EyePlaybacksMode::RandomButKeepSegmentSynced) seed = phase;
    AttachAccessory(segment, *accessory, *point, seed);
  }
}

void PottedPlant::AttachAccessory(PottedPlantSegment& segment, const AccessoryBlueprint& accessory,
                                  AttachmentPoint& point, uint32_t seed) {
  Accessory& grown = point.Attach(accessory, seed);
  // A cross-bred plant uses its own personality unless that is 5; then, as for other plants, the
  // species decides.
  if (auto* part = dynamic_cast<AnimatedAccessory*>(&grown))
    part->SetPersonality(plantSaveData_.isCrossBred && plantSaveData_.personality != 5
                             ? plantSaveData_.personality
                             : plantBlueprint_->personality);
  if (grown.Object() && plantBlueprint_->Grows(accessory.id))
    materialCache_.Dye(*grown.Object(), Game().Plants().ColorsOf(plantBlueprint_->colorSetIndex), false);
  // Faces are counted here as well, so they reduce what later pieces still get.
  potDNA_.AddAccessory(accessory.id);
  segment.AddAttachmentPoints(grown);
}

// --- Its silhouette

void PottedPlant::ApplySilhouette() const {
  blueprint_->silhouetteModifier.Apply(segments, maxPottedPlantGrowHeight_);
}

void PottedPlant::AnimateSilhouette(float seconds) {
  // Below zero means that no blend is running.
  if (sillhoueteAnimationTime_ < 0) return;
  const Curve& blends = Game().Plants().SegmentAnimations()->sillhoueteChangeScaleCurve;
  sillhoueteAnimationTime_ += seconds;
  for (const auto& segment : segments) segment->AnimateSillhouete(blends(sillhoueteAnimationTime_));
  if (sillhoueteAnimationTime_ > blends.Duration()) sillhoueteAnimationTime_ = -1;
}

// --- Each frame

void PottedPlant::Tick() {
  if (state_ == State::None) return;
  if (wateringValue_ >= 1) {
    wateringValue_ = 0;
    Grow();
    // Sent after Grow, so that Max_Reached takes in the progress this watering brought.
    Track("Plant Watering Success", {"Max_Reached", HasReachedMaxGrowth() ? "Yes" : "No"});
  }
  const Vector2 waits = SecondsLeftToGrowNextSegment();
  const int32_t count = static_cast<int32_t>(segments.size());
  // At full height Grow returns before it changes the state, so the plant stays idle even when the
  // wait is over.
  if (state_ == State::Idle && (waits.x > waits.y || Save().growthProgress > count)) {
    Grow();
  } else if (state_ == State::Growing && growTime_ >= 0) {
    if ((growTime_ -= Time::DeltaTime()) <= 0) {
      PerformGrow();
      growTime_ = -1;
    }
  } else if (state_ == State::Growing) {
    // Grow refuses while the newest piece is still growing, so this asks again each frame until
    // the next one may start.
    count == Save().growthProgress ? void(state_ = State::Idle) : Grow();
  }
}

void PottedPlant::LateTick() {
  if (!HasPlant()) return;
  const float seconds = Time::DeltaTime();
  Vector3 pivot = growingPivot->Position();
  materialCache_.Update(pivot);
  float moves = 0;
  for (const auto& segment : segments) {
    // Each piece is placed on the top of the one before it, so segments must run from the bottom
    // up.
    segment->Tick(pivot, seconds);
    pivot = segment->GetTopPosition();
    moves += segment->GetMovementRef();
  }
  if (moves > 1)
    Sounds().PlayLoop("labPottedPlantMoves", movementLoop_, Owner().Position(),
                      Clamp01(moves / static_cast<float>(segments.size())));
  if (state_ != State::Growing) InteractionTick(seconds);
  AnimateSilhouette(seconds);
}

// --- Who comes near

PottedPlantSegment* PottedPlant::GetSegment(const PottedPlantSegment& segment, int diff) const {
  const auto found = std::ranges::find(
      segments, &segment, [](const auto& piece) -> const auto* { return piece.get(); });
  // A positive diff goes up the stem and a negative one down. Past either end, or for a segment
  // that isn't in this pot, the result is null.
  const auto place = found - segments.begin() + diff;
  const bool isThere = found != segments.end() && place >= 0 && place < std::ssize(segments);
  return isThere ? segments[static_cast<size_t>(place)].get() : nullptr;
}

PottedPlantSegment* PottedPlant::PositionToSegment(const Vector3& position, float minDist) const {
  PottedPlantSegment* nearest = nullptr;
  for (const auto& segment : segments) {
    const float away = Distance(segment->GetCenterPosition().XY(), position.XY());
    // The limit shrinks with each find, so the nearest centre wins. A piece exactly at minDist
    // doesn't count.
    if (away >= minDist) continue;
    minDist = away;
    nearest = segment.get();
  }
  return nearest;
}

void PottedPlant::InteractionTick(float seconds) {
  static constexpr float kNear = 4, kSeedlingsBefore = 0.7f;
  CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant) return;
  const Vector3 here = Owner().Position(), there = plant->GetCenterPosition();
  const float away = Distance(Vector2(here.x, here.z), Vector2(there.x, there.z));
  // If the current plant is 10 away on the ground, the search for a seedling gets 7, and a
  // seedling it returns takes the plant's place.
  if (CharacterPlant* little =
          LabController::Instance()->Seedlings().GetClosestSeedlingTo(here, kSeedlingsBefore * away))
    plant = little;
  const auto follows = [&](const auto& object) { return object->Follows(*plant); };
  const Vector3 center = plant->GetCenterPosition();
  // The check for a follower keeps the same plant from getting a second object on each frame. An
  // object is dropped below once its Tick returns false.
  if (std::abs(here.x - center.x) < kNear && std::ranges::none_of(interactedObjects_, follows))
    if (PottedPlantSegment* segment = PositionToSegment(center, 2 * PottedPlantInteractedObject::maxDist))
      interactedObjects_.push_back(std::make_unique<PottedPlantInteractedObject>(*this, *segment, *plant));
  std::erase_if(interactedObjects_, [&](const auto& object) { return !object->Tick(seconds); });
}

bool PottedPlant::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  // The poke happens while the touch is only being offered. The false that follows leaves the
  // touch to other receivers.
  if (HasPlant()) PokeSegmentAtPos(touch.ScreenPositionAtDepthOnPlane(Owner().Position().z));
  return false;
}

// The poke runs up and down the stem.
void PottedPlant::PokeSegmentAtPos(const Vector3& position) const {
  PottedPlantSegment* poked = PositionToSegment(position, kPokeReach);
  if (!poked) return;
  poked->AnimatePoke(1, 0);
  float delay = kPokeDelay;
  for (int level = 1; level <= kPokeLevels; ++level) {
    // The delays grow with the distance: 0.22 for the first neighbours, then (0.22 + 0.1) * 1.1 =
    // 0.352. The speed rises from 1.05 to 1.5 at level 10.
    delay = (delay + kPokeDelay) * kPokeIncrease;
    const float speed = 1 + 0.5f * static_cast<float>(level) / kPokeLevels;
    for (const int diff : {level, -level})
      if (PottedPlantSegment* next = GetSegment(*poked, diff)) next->AnimatePoke(speed, delay);
  }
}

}  // namespace Greenvat
