/*
 * Takes the plant level by level from an empty hole to ripe fruit and keeps its bulb, stem, roots
 * and pieces moving on the way. Tick first works out grow_, where the bulb would rest, and then a
 * spring carries offset_, where the bulb is, towards grow_ or a finger's pull. Once
 * offsetGrowFactor and glowGrowFactor are both full, Grow moves state_ on and empties them.
 * PullTarget leaves the strength of the pull in the plant, where the fruit pieces read it in their
 * LateTick to lean and stretch.
 */
#include "modules/Creakhall/topfloor/fruitpot/FruitPotPlant.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"

using namespace engine;
using Fx = Creakhall::TopFloorFruitPotSoundFx;

namespace Creakhall {

void TopFloorFruitPotPlant::Fields(FieldVisitor& f) {
  f("figure", figure), f("bulbTransform", bulbTransform), f("stem", stem), f("petals", petals);
  f("fruitPieces", fruitPieces), f("roots", roots), f("levelHeights", levelHeights);
  f("bulbSizes", bulbSizes), f("petalAngles", petalAngles), f("growLevels", growLevels);
  f("bulbAnimation", bulbAnimation), f("bulbSeeds", bulbSeeds), f("rootMaterial", rootMaterial);
  f("seedMaterial", seedMaterial), f("stemScaleBasedOnGrowLevel", stemScaleBasedOnGrowLevel);
  f("sproutStemScaleCurve", sproutStemScaleCurve);
  f("angleToGrowIndicatorFactorCurve", angleToGrowIndicatorFactorCurve);
}

// The seeds share one copy of their material, so ColorStem reaches them with a single write and
// the original stays untouched. The reset comes last because it scales the entries of subRoots_,
// which SetUpRoots has to create first.
void TopFloorFruitPotPlant::Setup() {
  SetUpRoots();
  seedMaterial = seedMaterial->Copy();
  for (const Ref<SceneObject>& row : bulbSeeds)
    for (const Ref<Renderer>& seed : row->GetAllBelow<Renderer>(Inactive::kInclude))
      seed->SetSharedMaterial(seedMaterial);
  OnResetMagicObject();
}

// A root and what branches off it.
void TopFloorFruitPotPlant::SetUpRoots() {
  // One copy for the roots too, so that GrowRoots sets their growth in one place. subRoots_ is
  // only appended to, so this must run once per plant.
  rootMaterial = rootMaterial->Copy();
  float growOffset = 0;
  for (const Ref<SceneObject>& root : roots) {
    for (const Ref<Renderer>& renderer : root->GetAllBelow<Renderer>(Inactive::kInclude))
      renderer->SetSharedMaterial(rootMaterial);
    subRoots_.push_back({root, Random::Range(0.8f, 1.1f), Random::Range(0.9f, 1.1f), growOffset});
    for (SceneObject* branch : root->Children()) {
      branch->Rotate({0, Random::Range(-30.0f, 30.0f), 0});
      // A branch starts 0.2 after its root and each root 0.15 after the one before. The third root
      // therefore has an offset of 0.3 and its branches 0.5.
      subRoots_.push_back({branch, Random::Range(0.2f, 1.1f), Random::Range(0.9f, 1.1f), growOffset + 0.2f});
    }
    growOffset += 0.15f;
  }
}

void TopFloorFruitPotPlant::OnResetMagicObject() {
  state_ = State::None;
  // 10 counts as a transition long finished, and -1 in hideStem_ and rootTime_ as not begun. grow_
  // and offset_ are left alone here, because Grow places them when the sprout appears.
  transition_ = 10;
  hideStem_ = rootTime_ = -1;
  growing_ = growingWeight_ = tapped_ = previousSun_ = height_ = 0;
  offsetGrowFactor = glowGrowFactor = touchPullNormalized = 0;
  touch_ = nullptr;
  velocity_ = upVelocity_ = {};
  up_ = {0, 1, 0};
  growTime_ = 0;
  figure->SetActive(false);
  for (const SubRoot& root : subRoots_) root.growPivot->SetLocalScale(0);
}

// --- Its levels

void TopFloorFruitPotPlant::Grow() {
  // Fruit is the last level, so further calls do nothing. This is also what ends the loop in
  // FullyGrow.
  if (IsFruit()) return;
  if (IsPlantVisible()) magicObject->cloudSpawner.AnimateRotation({0, 0, 1});
  // Relies on the levels being consecutive in the enum, in the order in which they grow.
  // MorphLevels, StemHeight and ColorStem calculate with the same numbers.
  state_ = static_cast<State>(static_cast<int>(state_) + 1);
  transition_ = 0;
  // Each level has to be filled from nothing. If the two factors stayed at 1, Tick would grow the
  // plant again as soon as this transition was over.
  offsetGrowFactor = glowGrowFactor = previousSun_ = 0;
  if (state_ == State::Sprout) figure->SetActive(true);
  PlayClip(Level().animationClip);
  if (state_ == State::Sprout) {
    // Rest point and bulb start together in the hole, so the spring has no distance to catch up.
    // The sprout then leaves early, without the sounds and particles of the later levels.
    grow_ = offset_ = magicObject->pot.spawnPivot->Position();
    return;
  }
  if (IsFruit()) TopFloor::Here().fruitManager->ShowFood();
  if (state_ == State::BulbSmall) {
    // The roots wait 0.9 seconds: GrowRoots counts up from here and plays their sound when it
    // passes 0.
    rootTime_ = -0.9f;
    AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_growLevelEffect), 0.0f, AudioManager::kOwnVolume,
                             Utils::ComputeNotePitch(2));
  }
  if (state_ == State::BulbMedium)
    AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_openBulbTransformDueToEnergyToBulbMediumEffect));
  if (state_ == State::BulbLarge)
    AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_openBulbTransformDueToEnergyToBulbLargeEffect));
  if (IsFruit())
    AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_openBulbTransformDueToEnergyToFullyGrownEffect));
  const auto& particles = TopFloor::Here().particlesHub->fruitPotParticles;
  TopFloorParticlesHub::PlayAt(
      IsFruit() ? particles.growLevelBigParticles : particles.growLevelSmallParticles,
      bulbTransform->Position() + bulbTransform->Up() * 0.5f);
}

// Goes through each level in between, so their sounds and particles are set off in the same call,
// and ShowFood is reached exactly once.
void TopFloorFruitPotPlant::FullyGrow() {
  while (!IsFruit()) Grow();
}

// --- What it does

void TopFloorFruitPotPlant::PlayClip(const std::string& once) {
  // A level without such a clip keeps playing what it was playing. Otherwise the rewind lets a
  // repeated poke start from the beginning, and the idle clip is queued to follow.
  if (once.empty()) return;
  bulbAnimation->Rewind(once);
  bulbAnimation->Play(once);
  if (!Level().idleClip.empty()) bulbAnimation->CrossFadeQueued(Level().idleClip, 0.2f);
}

void TopFloorFruitPotPlant::ReactToSun() {
  static constexpr float kFade = 0.15f;
  const PlantGrowLevel& level = Level();
  if (level.sunReactionClip.empty() || level.idleClip.empty()) return;
  // The reaction starts only out of the idle clip, so a poke or the clip of a new level is not cut
  // short. Without both clips a level has no reaction.
  const bool feels = growingWeight_ > 0.25f;
  if (feels && transition_ > kTransition && bulbAnimation->IsPlaying(level.idleClip))
    bulbAnimation->CrossFade(level.sunReactionClip, kFade);
  else if (!feels && bulbAnimation->IsPlaying(level.sunReactionClip))
    bulbAnimation->CrossFade(level.idleClip, kFade);
}

void TopFloorFruitPotPlant::ShowShape(State level, float weight) const {
  if (level == State::None) return;
  // Sprout uses entry 0, so growLevels needs an entry for each level up to Fruit. A shape name
  // that the mesh lacks changes nothing.
  const std::string& name = growLevels.at(static_cast<size_t>(level) - 1).blendShape;
  SkinnedMeshRenderer& skin = *figure->Get<SkinnedMeshRenderer>();
  const std::vector<BlendShape>& shapes = skin.SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i)
    if (shapes[i].name == name) skin.SetBlendShapeWeight(static_cast<int>(i), 100 * weight);
}

// One flows into the next: the bulb swells, takes another shape, and its petals open.
void TopFloorFruitPotPlant::MorphLevels(float seconds) {
  transition_ += seconds;
  // Runs from the previous level's number to the current one as appear_ goes from 0 to 1. For
  // BulbMedium, which is 3, an appear_ of 0.5 gives 2.5, halfway in the size and petal curves. The
  // sprout instead swells from nothing to bulbSizes(1).
  const float level = static_cast<float>(state_) - 1 + appear_(transition_);
  size_ = state_ == State::Sprout ? bulbSizes(1) * appear_(transition_) : bulbSizes(level);
  const float morph = genericBulbBlendShapeLevelAppearAnimation(std::min(transition_ / kTransition, 1.0f));
  // The current level fades in while the one before fades out, and the others are set to 0. Levels
  // passed over quickly by FullyGrow thus leave no trace in the mesh.
  for (State one : {State::Sprout, State::BulbSmall, State::BulbMedium, State::BulbLarge, State::Fruit})
    ShowShape(one, one == state_                                           ? morph
                   : static_cast<int>(one) + 1 == static_cast<int>(state_) ? 1 - morph
                                                                           : 0);
  for (size_t i = 0; i < petals.size(); ++i) {
    static constexpr float kShare[] = {1, 0.7f, 0.6f};  // the tips turn less
    // The first half of the list opens one way and the second half the other, and each side must
    // be listed in threes to match kShare. With six petals and an angle of 100, they turn by 100,
    // 70, 60, -100, -70 and -60.
    const float side = i < petals.size() / 2 ? 1.0f : -1.0f;
    petals[i]->SetLocalEulerAngles({0, 0, side * petalAngles(level) * kShare[i % 3]});
  }
}

// They look over the pot's rim.
void TopFloorFruitPotPlant::GrowRoots(float seconds) {
  if (state_ < State::BulbSmall) return;
  // Old and new time are compared so that the sound plays in the one frame that crosses 0.
  const float before = std::exchange(rootTime_, rootTime_ + seconds);
  if (before < 0 && rootTime_ >= 0) AudioManager::PlayEffect(FruitPotSound(&Fx::watering_rootsGrow));
  // A quarter for BulbSmall up to 1 for Fruit. The material eases towards it, and the clamp keeps
  // a frame longer than 0.2 seconds from overshooting.
  const float level = 0.25f * static_cast<float>(static_cast<int>(state_) - 1);
  rootMaterial->SetFloat("_Growth", Lerp(rootMaterial->GetFloat("_Growth"), level, Clamp01(5 * seconds)));
  for (const SubRoot& root : subRoots_)
    root.growPivot->SetLocalScale(root.growScaleRandom *
                                  rootScale_(root.growSpeedRandom * rootTime_ - root.growOffset));
}

// --- Every frame

void TopFloorFruitPotPlant::Tick() {
  if (!IsPlantVisible()) return;
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  // Comes first because it advances transition_, which the steps below compare with kTransition or
  // read through their curves.
  MorphLevels(seconds);
  GrowRoots(seconds);
  const Vector3 hole = magicObject->pot.spawnPivot->Position();
  grow_ = {hole.x, hole.y + StemHeight(seconds), hole.z};
  growing_ = std::max(0.0f, growing_ - seconds);
  // The weight fades in and out so that shivers, stem and sun reaction don't switch abruptly. It
  // stays down during a transition, even while growing_ still counts.
  growingWeight_ = Lerp(growingWeight_, growing_ > 0 && transition_ > kTransition ? 1 : 0, 10 * seconds);
  if (growing_ > 0)
    growSource_ =
        AudioManager::PlayLoop(FruitPotSound(&Fx::growingPlant_growPlantScreekLoop), growSource_, 0.0f, 0.6f);
  if (growingWeight_ > 0.01f && state_ == State::Sprout)
    indicatorSource_ =
        AudioManager::PlayLoop(FruitPotSound(&Fx::growingPlant_growLevelIndicatorLoop), indicatorSource_);
  ReactToSun();
  BendStem();
  ColorStem(seconds);
  MoveBulb(seconds);
  // A sprout never gets past this point, so its next level has to come from a call to Grow
  // elsewhere. Later levels wait until their transition is over.
  if (state_ < State::BulbSmall || transition_ < kTransition) return;
  // Both factors count: with one full and the other at 0.5, the plant neither shows that it is
  // about to grow nor grows.
  if (glowGrowFactor > 0.8f && offsetGrowFactor > 0.8f) ShowGrowing();
  if (glowGrowFactor >= 1 && offsetGrowFactor >= 1) Grow();
}

// The sun's power lifts it towards the next level, and it trembles when it is nearly there.
float TopFloorFruitPotPlant::StemHeight(float seconds) {
  // The upper limit of 5 is Fruit, where both heights are the same and the sun lifts no more.
  const float level = static_cast<float>(state_), now = levelHeights(level),
              next = levelHeights(std::min(level + 1, 5.0f));
  if (state_ >= State::BulbSmall && !IsFruit()) {
    // The rising sound belongs to the first power after none at all. It also rearms sank_, so that
    // the falling sound is heard once per rise and not in each frame of sinking.
    if (previousSun_ == 0 && offsetGrowFactor > 0) {
      AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_openBulbGoingUpEffect));
      sank_ = false;
    } else if (previousSun_ > offsetGrowFactor && !std::exchange(sank_, true))
      AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_openBulbGoingDownEffect));
    previousSun_ = offsetGrowFactor;
  }
  // Begins at a factor of 0.9 and is strongest at 1; at 0.95 it has half its size.
  const float tremble = 0.04f * std::sin(time_ * 60) * Clamp01((offsetGrowFactor - 0.9f) / 0.1f);
  // The sun alone covers four fifths of the way. Between heights 1 and 2, a factor of 0.5 aims at
  // 1.4 and a full one at 1.8; the rest follows when the level changes.
  height_ = Lerp(height_, Lerp(now, next, 0.8f * offsetGrowFactor), 6 * seconds);
  if (hideStem_ >= 0) hideStem_ += seconds;
  // Once hideStem_ runs from 0, the plant sinks three units a second and is switched off after 0.6
  // seconds, 1.8 units down. At -1 it stays on.
  figure->SetActive(hideStem_ < 0.6f);
  return height_ + tremble - 3 * Clamp01(hideStem_);
}

void TopFloorFruitPotPlant::MoveBulb(float seconds) {
  float stiffness = 1000, damping = 20;
  const Vector3 target = PullTarget(seconds, stiffness, damping);
  // A long frame is cut into steps of at most a sixtieth of a second, because a spring this stiff
  // would overshoot wildly in one big step. A frame of 0.05 seconds takes about three. PullTarget
  // has already softened the spring if there is a pull.
  for (float left = seconds; left > 0; left -= 1 / 60.0f) {
    const float step = std::min(left, 1 / 60.0f);
    velocity_ = velocity_ * (1 - std::min(damping * step, 1.0f)) + (target - offset_) * (stiffness * step);
    offset_ += velocity_ * step;
  }
  const float sway = 0.05f * std::sin(time_ * 1.9f), shiver = growingWeight_ * 0.05f * std::sin(time_ * 38);
  NodAfter(offset_ - grow_, seconds);
  pressTime_ += seconds;
  // Positive values make the bulb taller and thinner: 0.1 gives 1.1 in height and 0.94 across. The
  // last part grows with the distance from the rest point and is full at two units.
  const float squash =
      press_(pressTime_) + growingWeight_ * wobble_(time_) + 0.12f * Clamp01((offset_ - grow_).Length() / 2);
  bulbTransform->SetPosition(offset_);
  bulbTransform->SetRotation(Quaternion::FromTo({0, 1, 0}, up_ + Vector3(sway + shiver, 0, 0)) *
                             Quaternion::Euler(0, 180, 0));
  bulbTransform->SetLocalScale(Vector3(1 - squash * 0.6f, 1 + squash, 1 - squash * 0.6f) * size_);
}

// Its up has a spring of its own, so that it nods after each pull.
void TopFloorFruitPotPlant::NodAfter(const Vector3& pull, float seconds) {
  // above is 1 with the bulb at or below the hole and 0 from one unit over it. Only a low bulb
  // drawn sideways tips over: half a unit aside at the hole's height takes away the whole upright
  // part of the target, so the bulb lies down.
  const float hole = magicObject->pot.spawnPivot->Position().y,
              above = 1 - Clamp01(std::max(offset_.y - hole, 0.0f)),
              aside = above * std::hypot(pull.x, pull.z);
  const Vector3 target = pull + Vector3(0, 1 - 2 * aside, 0);
  for (float left = seconds; left > 0; left -= 1 / 60.0f) {
    const float step = std::min(left, 1 / 60.0f);
    upVelocity_ =
        upVelocity_ * (1 - std::min(20 * step, 1.0f)) + (target - up_) * std::min(500 * step, 20.0f);
    up_ += upVelocity_ * step;
  }
}

// A finger draws it along, less and less willingly; after a tap it jumps by itself.
Vector3 TopFloorFruitPotPlant::PullTarget(float seconds, float& stiffness, float& damping) {
  static constexpr float kTouchPullMaxDistance = 0.4f, kStrains = 3;  // seconds
  tapped_ = std::max(0.0f, tapped_ - seconds);
  // With neither a finger nor a jump left, the pull values return to rest and the bulb aims at
  // grow_. The exchange makes the release sound play once, and only if the limit had really been
  // felt.
  if (!touch_ && tapped_ == 0) {
    if (std::exchange(touchPullReachedLimitWeight, 0) > 0.5f && !IsFruit())
      AudioManager::PlayEffect(FruitPotSound(&Fx::watering_bulbTouchPullReachLimitReleaseEffect));
    touchPullNormalized = 0;
    touchPullReachedLimitTime = -1;
    return grow_;
  }
  stiffness = 500;
  damping = 50;
  // The bulb is kept 0.4 below the finger. After a tap the way is straight up, and its length
  // grows by 4 a second, so 0.1 seconds in it equals a finger's pull of 0.4.
  const Vector3 way = touch_ ? TouchToPosition(*touch_) + Vector3(0, -0.4f, 0) - grow_ : Vector3(0, 1, 0);
  const float length = touch_ ? way.Length() : 4 * std::min(tapTime_ += seconds, 1.0f);
  touchPullNormalized = length / kTouchPullMaxDistance;
  touchPullReachedLimitWeight =
      Lerp(touchPullReachedLimitWeight, touchPullNormalized >= 1 ? 1 : 0, 10 * seconds);
  // Counts only beyond one and a half times the limit, that is over 0.6 units. -1 means not there,
  // so the first frame has to start from 0. After kStrains seconds the loop is no longer kept up,
  // though the time runs on.
  if (touchPullNormalized > 1.5f)
    touchPullReachedLimitTime = std::max(0.0f, touchPullReachedLimitTime) + seconds;
  else
    touchPullReachedLimitTime = -1;
  const bool strains = touchPullReachedLimitTime >= 0 && touchPullReachedLimitTime < kStrains;
  if (strains)
    limitSource_ =
        AudioManager::PlayLoop(FruitPotSound(&Fx::watering_bulbTouchPullReachLimitLoop), limitSource_, 0.0f,
                               0.5f + 0.5f * Clamp01(0.5f * touchPullNormalized));
  const float tense = (0.5f + Clamp01((length - kTouchPullMaxDistance) * 0.5f)) * touchPullReachedLimitWeight;
  Vector3 reach = way.Normalized() * (reach_(length) + 0.05f * std::sin(time_ * 55) * tense);
  // Sideways it can't be bent as far down.
  const float lowest = -0.9f + 0.55f * Clamp01((std::abs(way.x) - 0.15f) / 0.3f);
  // lowest goes from -0.9 with the pull within 0.15 of the middle to -0.35 from 0.45 outwards; at
  // 0.3 it is -0.625.
  reach.y = Utils::SoftClampPositional(reach.y, {lowest, 2}, 0.5f);
  return grow_ + reach;
}

// It grows straight out of the earth, and leans after the bulb.
void TopFloorFruitPotPlant::BendStem() const {
  // A curve through three points: it starts 0.6 below the hole, rises almost straight and bends to
  // the bulb. The middle takes only a fifth of the sideways offset. The share never reaches 1, so
  // with five bones the last sits at 0.8.
  const Vector3 foot = magicObject->pot.spawnPivot->Position() - Vector3(0, 0.6f, 0), top = offset_,
                middle = {Lerp(foot.x, top.x, 0.2f), (foot.y + top.y) / 2, foot.z};
  const auto count = static_cast<float>(stem.size());
  for (size_t i = 0; i < stem.size(); ++i) {
    const float share = static_cast<float>(i) / count;
    stem[i]->SetPosition(Lerp(Lerp(foot, middle, share), Lerp(middle, top, share), share));
  }
}

// It gets thicker with each level and the sun's power. Growing runs up it, the faster the nearer the moon is to
// the child.
void TopFloorFruitPotPlant::ColorStem(float seconds) {
  const Vector3 moon = TopFloor::Here().fruitPotObjectManager->moon->Owner().Position();
  const Vector3 way = moon - trans->Position();
  const float angle = std::abs(std::atan2(way.x, way.z)) * kRadToDeg;
  // The angle is 0 with the moon towards +z and 180 towards -z, the same on either side. The time
  // is summed up frame by frame, so a change of speed doesn't make the pattern on the stem jump.
  growTime_ += seconds * growingWeight_ * angleToGrowIndicatorFactorCurve(angle);
  // 0 for a fresh BulbSmall and 1 for Fruit; half the sun's power on BulbSmall gives about 0.17.
  // The sprout would come out negative, hence the limit at 0 below.
  const float level = (static_cast<float>(state_) - 2 + offsetGrowFactor) / 3;
  Material& skin = figure->Get<Renderer>()->OwnMaterial();
  skin.SetFloat("_StemWidth", stemScaleBasedOnGrowLevel(std::max(0.0f, level)) +
                                  (state_ == State::Sprout ? sproutStemScaleCurve(transition_) : 0));
  skin.SetFloat("_Top", grow_.y);
  skin.SetFloat("_GrowTime", growTime_);
  skin.SetFloat("_Growing", growingWeight_);
  seedMaterial->SetVector("_MoonPosition", {moon.x, moon.y, moon.z, 0});
}

// --- Fingers

Vector3 TopFloorFruitPotPlant::TouchToPosition(const STTouch& touch) const {
  return TouchAtZ(touch, magicObject->pot.holeTransform->Position().z);
}

bool TopFloorFruitPotPlant::IsInterestedInTouch(const STTouch& touch) const {
  // A square of 0.9 to each side, centred a little above the bulb's origin. Depth doesn't count.
  const Vector3 away = TouchToPosition(touch) - (bulbTransform->Position() + Vector3(0, 0.35f, 0));
  return IsPlantVisible() && std::abs(away.x) < 0.9f && std::abs(away.y) < 0.9f;
}

void TopFloorFruitPotPlant::OnTouchStart(STTouch& touch) {
  if (touch.Used) return;
  if (!IsInterestedInTouch(touch)) {
    // Touches that hit neither the bulb nor the opened pot stay unused, so others can still take
    // them.
    if (magicObject->openingSequence.IsCompleted() && PokePot(touch)) touch.Used = true;
    return;
  }
  touch.Used = true;
  // The latest finger on the bulb takes over, and OnTouchEnd ignores the one it replaced.
  touch_ = &touch;
  pressTime_ = 0;
  PlayClip(Level().pokeClip);
  AudioManager::PlayEffect(IsFruit() ? FruitPotSound(&Fx::pullingFruit_fullyGrownFruitTouchPressEffect)
                                     : FruitPotSound(&Fx::watering_bulbTouchPressEffect),
                           &touch);
}

// Higher up it sounds higher.
bool TopFloorFruitPotPlant::PokePot(const STTouch& touch) {
  RaycastHit3D hit;
  if (!magicObject->potCollider->Raycast(touch.ToRay(), 100, hit)) return false;
  const Vector3 away = hit.point - trans->Position();
  magicObject->cloudSpawner.AnimateRotation(away);
  // The note goes from -2 at the pot's origin to 3 at two units above it, and stays there beyond.
  AudioManager::PlayEffect(FruitPotSound(&Fx::generic_pokeEffect), &touch, AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(-2 + 5 * Clamp01(away.y / 2)));
  return true;
}

void TopFloorFruitPotPlant::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  AudioManager::PlayEffect(IsFruit() ? FruitPotSound(&Fx::pullingFruit_fullyGrownFruitTouchReleaseEffect)
                                     : FruitPotSound(&Fx::watering_bulbTouchReleaseEffect),
                           &touch);
  ReleaseTouch();
}

// After a quick one it jumps by itself, also when a piece came off before the finger was lifted.
void TopFloorFruitPotPlant::ReleaseTouch() {
  // touch_ is emptied first, so if a piece comes off early, the later OnTouchEnd of that finger no
  // longer matches and plays no release sound.
  const Ref<STTouch> touch = std::exchange(touch_, nullptr);
  if (!touch || !(touch->Tapped() || touch->Slided())) return;
  tapped_ = 0.5f;
  tapTime_ = 0;
}

// --- The fruit

void TopFloorFruit::Fields(FieldVisitor& f) {
  TopFloorFoodBase::Fields(f);
  f("plateIndex", plateIndex), f("jiggleBone", jiggleBone);
}

void TopFloorFruit::JumpOffToPlate(TopFloorPlate& plate, bool animate) {
  // Reset keeps the bone switched off while the piece hangs on the plant, where LateTick places
  // it. It is needed again once the piece is on its own.
  jiggleBone->SetEnabled(true);
  jiggleBone->Restart();
  animate ? Jump(plate, true) : TopFloorFoodBase::JumpOffToPlate(plate, false);
}

void TopFloorFruit::Reset() {
  TopFloorFoodBase::Reset();
  jiggleBone->Stop(true);
  jiggleBone->SetEnabled(false);
}

// It leans away from the plant the longer that is pulled, is squeezed by the finger, and stretches with it.
void TopFloorFruit::LateTick() {
  static constexpr float kLean = 24, kOff = 0.16f;  // degrees; units
  TopFloorFoodBase::LateTick();
  // From here on the jump decides where the piece is; writing the pivot's position would pull it
  // back to the plant.
  if (HasJumped()) return;
  const TopFloorFruitPot& pot = *TopFloor::Here().fruitPot;
  const TopFloorFruitPotPlant& plant = pot.plant;
  // plateIndex also picks the pivot on the plant, so it must be a valid index there.
  const SceneObject& pivot = plant.PiecePivot(static_cast<size_t>(plateIndex));
  // A held piece stops halfway: with 0.8 solved it leans 12 degrees and stands 0.08 units off, and
  // 19.2 degrees and 0.128 units without a finger.
  const float seconds = Time::DeltaTime(), solved = pot.pullingFruitSequence.GetNormalizedSolvedTime(),
              off = plant.GetTouch() ? std::min(solved, 0.5f) : Clamp01(solved);
  // Each change between held and free restarts the clock, so the matching curve below plays from
  // its beginning. wasHeld_ is already up to date when that curve is chosen.
  if (const bool held = static_cast<bool>(plant.GetTouch()); std::exchange(wasHeld_, held) != held)
    touchTime_ = 0;
  touchTime_ += seconds;
  pullStrength_ = Lerp(pullStrength_, plant.GetTouch() ? plant.touchPullNormalized : 0, 10 * seconds);
  const float press = wasHeld_ ? onTouchStartScaleCurve_(touchTime_) : onTouchEndScaleCurve_(touchTime_),
              stretch = newPullingScaleCurve_(pullStrength_) +
                        newPullingReachedLimitScaleCurve_(std::max(0.0f, plant.touchPullReachedLimitTime)) *
                            plant.touchPullReachedLimitWeight;
  // Set afresh from the pivot each frame, so nothing adds up. A stretch of 0.5 without press makes
  // the piece 1.5 times as long and 0.8 times as wide.
  Owner().SetPosition(pivot.Position() + pivot.Rotation() * Vector3(0, 0, kOff * off));
  Owner().SetRotation(pivot.Rotation() * Quaternion::AngleAxis(kLean * off, {1, 0, 0}));
  Owner().SetLocalScale(engine::Scale(
      pivot.LossyScale(), Vector3(1 + press - 0.4f * stretch, 1 + stretch, 1 + press - 0.4f * stretch)));
}

}  // namespace Creakhall
