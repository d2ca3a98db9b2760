/*
 * Runs a machine on which a wheel sends water to a row of patches until young copies of the
 * current plant pop out. In each frame Work turns the wheel's pressure into water for each patch,
 * WaterSeedling adds it up, Grow counts the levels, and PopOutSeedling replaces the seedling in
 * the soil by one that walks. After OnStart a patch has either seedling or popped, and the code
 * relies on that. held_ and touched_ say what the finger has, and leaving_ stays below zero until
 * the way back begins.
 */
#include "modules/Greenvat/flat/stations/CloningMachineController.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr int kGrowLevels = 5;
static constexpr float kFirstPatch = -3.5f, kStep = 1.42f, kSoil = -2.55f, kHidden = 1.25f, kNozzle = 0.15f,
                       kPipe = 0.75f, kWateringStrength = 0.85f;
static constexpr float kSeedlingSize = 0.98f, kTimeToLeave = 1.3f;
static constexpr Color kBlue{0.31f, 0.58f, 0.79f, 1}, kShine{0.53f, 0.76f, 0.93f, 1},
    kYellow{1, 0.78f, 0.27f, 1}, kEarth{0.42f, 0.27f, 0.2f, 1}, kWood{0.83f, 0.55f, 0.33f, 1},
    kDrop{0.42f, 0.74f, 0.98f, 0.9f};

static float PatchAt(size_t patch) { return kFirstPatch + kStep * static_cast<float>(patch); }

void CloningMachineController::OnStart() {
  WorkStationController::OnStart();
  // The count and the parent belong together, so both are set anew for the plant that comes in.
  Game().numberOfSeedlings = 0;
  Game().seedlingParent = CurrentPlant().id;
  Room().floorNear = -4.4f;
  Room().floorFar = -3.95f;
  Plant().position = {-5.3f, -4};
  Plant().size = 1.15f;
  Plant().Tick(0);
  // Work uses the seedling of each patch that hasn't popped without a check, so they must exist
  // before the first frame.
  for (Patch& patch : patches_) patch.seedling = std::make_unique<PlantView>(Species(), CurrentPlant(), true);
}

// All of them run out, the big one with its little ones.
void CloningMachineController::TransitionBack() {
  // A second call mustn't start the clock again. The scene changes only when Work has counted 1.3
  // s, which gives the plants time to run out.
  if (leaving_ >= 0) return;
  leaving_ = 0;
  Room().left = -16;
  Plant().SetTarget({-14, -4.1f}, true);
  for (Patch& patch : patches_)
    if (patch.popped) patch.popped->SetTarget({-14, -4.2f}, true);
}

// --- The finger

bool CloningMachineController::TakeTouch(Vector2 at) {
  // The meter comes before the wheel, so it wins where both contain the point. A flick is over at
  // once, hence false: nothing is held.
  if (wheel_.IsMeter(at)) return wheel_.FlickMeter(), Sounds().Play("Press", 1.4f), false;
  if (wheel_.Contains(at)) return held_ = Held::Wheel, wheel_.Grab(at), Sounds().Play("Press"), true;
  // The member itself counts, so on a hit it keeps the index that HoldTouch, EndTouch and
  // SpreadWater need. In each patch a popped seedling comes before the nozzle.
  for (touched_ = 0; touched_ < kPatches; ++touched_) {
    Patch& patch = patches_[touched_];
    if (patch.popped && patch.popped->view.Contains(at))
      return held_ = Held::Seedling, patch.popped->OnTouchStart(at), true;
    if (std::abs(at.x - PatchAt(touched_)) < 0.6f && std::abs(at.y - kNozzle) < 0.85f)
      return held_ = Held::Nozzle, Sounds().Play("Squeak", 0.7f), true;
  }
  return false;
}

void CloningMachineController::HoldTouch(Vector2 at) {
  if (held_ == Held::Wheel) wheel_.Turn(at);
  if (held_ == Held::Seedling) patches_[touched_].popped->OnTouchUpdate(at);
}

void CloningMachineController::EndTouch(Vector2, bool tapped) {
  if (held_ == Held::Wheel) wheel_.Release();
  if (held_ == Held::Seedling) patches_[touched_].popped->OnTouchEnd(tapped);
  held_ = Held::Nothing;
}

// --- Water

// It comes from the wheel, so the patch beside it gets the first. What a shut nozzle doesn't let through goes
// on to the next.
void CloningMachineController::SpreadWater() {
  float left = wheel_.Pressure() * (kPatches + 0.5f);
  // The last patch is served first. With left = 2.5 it gets 1, the next 1, the third 0.5 and the
  // others nothing. If the last nozzle is shut, the whole 2.5 reaches its neighbour. The test
  // before the decrement ends the loop at 0 without wrapping the unsigned index.
  for (size_t i = kPatches; i-- > 0;) {
    const bool isShut = held_ == Held::Nozzle && touched_ == i;
    patches_[i].water = isShut ? 0 : Clamp01(left);
    if (!isShut) left -= 1;
  }
}

void CloningMachineController::WaterSeedling(size_t index, float seconds) {
  Patch& patch = patches_[index];
  // The chance grows with the length of the frame, so the rate of drops hardly depends on the
  // frame rate. With full water and 1/60 s it is one drop a frame.
  if (patch.water > 0.05f && Random::Value() < patch.water * seconds * 60)
    Effects().Add({{PatchAt(index) + Random::Range(-0.2f, 0.2f), kNozzle - 0.45f},
                   {Random::Range(-0.5f, 0.5f), -1.5f},
                   kDrop,
                   0.1f,
                   0.62f,
                   9});
  // A full-grown patch still shows its drops but must not grow again, since its seedling is gone.
  if (patch.growLevel >= kGrowLevels) return;
  // With full water a level takes 1 / 0.85 = 1.18 s, and all five take about 6 s.
  patch.watered += patch.water * kWateringStrength * seconds;
  if (patch.watered > 1) {
    patch.watered = 0;
    Grow(index);
  }
}

void CloningMachineController::Grow(size_t index) {
  Patch& patch = patches_[index];
  ++patch.growLevel;
  Sounds().Play("Grow", 0.8f + 0.12f * static_cast<float>(patch.growLevel));
  // This must come before PopOutSeedling, which deletes the seedling.
  patch.seedling->Push(-4);
  if (patch.growLevel == kGrowLevels) PopOutSeedling(index);
}

void CloningMachineController::PopOutSeedling(size_t index) {
  Patch& patch = patches_[index];
  const Vector2 at(PatchAt(index), Random::Range(Room().floorNear, Room().floorFar));
  patch.popped = std::make_unique<CharacterPlant>(Around(), CurrentPlant(), at, true);
  patch.popped->size = kSeedlingSize;
  // It was made with a place on the floor. Now it goes up to the soil, so that the jump starts
  // from its patch.
  patch.popped->position.y = kSoil;
  patch.popped->Jump({Random::Range(-1.5f, 1.5f), 7.5f});
  patch.popped->reactor.React(ReactionEnum::Hello, 1);
  patch.seedling.reset();
  Sounds().Play("Pop");
  Effects().Splash({at.x, kSoil}, 12, 2.5f, kEarth);
  // The count stops at kMostSeedlings, however many patches pop.
  Game().numberOfSeedlings = std::min(Game().numberOfSeedlings + 1, GameManager::kMostSeedlings);
  Plant().reactor.LookAtThenReact({at.x, kSoil + 1},
                                  Game().numberOfSeedlings == GameManager::kMostSeedlings
                                      ? ReactionEnum::Yummy
                                      : ReactionEnum::StationLike,
                                  0.2f, 0.4f);
  if (Game().numberOfSeedlings == GameManager::kMostSeedlings) {
    Sounds().Play("Happy");
    Effects().Confetti({0, 1}, 40, 7, 1.5f);
  }
}

// --- Each frame

void CloningMachineController::Work(float seconds) {
  // This calls the base class's version by name. The one here would return at once, because
  // leaving_ is no longer below zero.
  if (leaving_ >= 0 && (leaving_ += seconds) > kTimeToLeave) WorkStationController::TransitionBack();
  wheel_.Tick(seconds);
  Hum(Clamp01(wheel_.NormalizedSpeed() * 1.4f) * 0.7f, 0.5f + wheel_.NormalizedSpeed());
  // The clock runs on below zero while the wheel turns freely, so the first squeak comes as soon
  // as it brakes, and the next ones at least 0.3 s apart.
  if ((nextSqueak_ -= seconds) < 0 && wheel_.Brakes()) {
    nextSqueak_ = 0.3f;
    Sounds().Play("Squeak", 0.8f + wheel_.NormalizedSpeed());
  }
  // All patches need this frame's water before the loop uses it.
  SpreadWater();
  for (size_t i = 0; i < kPatches; ++i) {
    // This may pop the seedling out, so patch.popped is looked at only afterwards. The other way
    // round, the lines below would use a deleted seedling.
    WaterSeedling(i, seconds);
    Patch& patch = patches_[i];
    if (patch.popped) {
      CharacterPlant& seedling = *patch.popped;
      // A standing seedling sets off about once in 4 s. Not while leaving, or a new target would
      // replace the one that leads it out.
      if (leaving_ < 0 && !seedling.IsFollowing() && !seedling.IsInAirState() &&
          Random::Value() < seconds * 0.25f)
        seedling.SetTarget({Random::Range(-4.5f, 3.5f), Random::Range(Room().floorNear, Room().floorFar)});
      seedling.Tick(seconds);
      continue;
    }
    // At level 3 of 5 grown moves towards 0.6, so each level is a smooth rise and not a jump.
    patch.grown = Lerp(patch.grown, static_cast<float>(patch.growLevel) / kGrowLevels, seconds * 9);
    PlantView& seedling = *patch.seedling;
    const float wobble = patch.water > 0.05f ? 0.04f * std::sin(Seconds() * 21 + static_cast<float>(i)) : 0;
    // It rises from -3.58 when nothing has grown to about -2.46 at full size, which is just above
    // the soil.
    seedling.at = {PatchAt(i) + wobble, kSoil - kHidden + 0.22f + kHidden * patch.grown * 0.9f};
    seedling.scale = kSeedlingSize * (0.75f + 0.25f * patch.grown);
    seedling.lookAt = patch.water > 0.05f ? Vector2(PatchAt(i), kNozzle) : Plant().view.Middle();
    seedling.Tick(seconds);
  }
}

// --- What is seen

void CloningMachineController::PaintNozzle(PlantPainter& painter, size_t index) const {
  const bool isShut = held_ == Held::Nozzle && touched_ == index;
  const float shake = 0.04f * patches_[index].water * std::sin(Seconds() * 47), x = PatchAt(index) + shake,
              squash = isShut ? 0.8f : 1;
  painter.Box({x, kPipe - 0.3f}, {0.13f, 0.25f}, 0.05f, kBlue);
  // Two triangles make up the funnel, the second one darker. A shut nozzle is drawn less high.
  painter.Triangle({x - 0.17f, kNozzle + 0.25f}, {x - 0.42f, kNozzle - 0.32f * squash},
                   {x + 0.42f, kNozzle - 0.32f * squash}, kYellow);
  painter.Triangle({x - 0.17f, kNozzle + 0.25f}, {x + 0.42f, kNozzle - 0.32f * squash},
                   {x + 0.17f, kNozzle + 0.25f}, Darker(kYellow));
  painter.Box({x, kNozzle - 0.34f * squash}, {0.46f, 0.09f}, 0.08f, Darker(kYellow, 0.1f));
}

void CloningMachineController::PaintBehind(PlantPainter& painter) {
  const float end = PatchAt(0) - 0.3f;
  painter.Limb({end, kPipe}, {0, kPipe}, {4.5f, kPipe}, 0.42f, 0.42f, kBlue);
  painter.Limb({end, kPipe + 0.09f}, {0, kPipe + 0.09f}, {4.4f, kPipe + 0.09f}, 0.1f, 0.1f, kShine);
  // Lumps of water run along the pipe.
  for (int i = 0; i < 6 && wheel_.Pressure() > 0.05f; ++i) {
    // The six lumps are a sixth of the way apart. Each takes 2 s from the wheel's side on the
    // right to the left end and then starts again.
    const float way = Repeat(Seconds() * 0.5f + static_cast<float>(i) / 6, 1),
                size = 0.27f * std::min(1.0f, wheel_.Pressure() * 2);
    painter.Ball({Lerp(4, end, way), kPipe}, {size * 1.5f, size}, kShine);
  }
  for (size_t i = 0; i < kPatches; ++i) PaintNozzle(painter, i);
  wheel_.Paint(painter);
  const float middle = PatchAt(2);
  painter.Box({middle, kSoil + 0.02f}, {kStep * 2.6f, 0.22f}, 0.2f, Darker(kEarth, 0.3f));
  // The order hides the roots: first the dark ground, then the seedlings, and over them the earth
  // and the wooden box, which cover whatever hasn't grown out yet.
  for (const Patch& patch : patches_)
    if (patch.seedling) patch.seedling->Paint(painter);
  painter.SetPlace({});
  for (size_t i = 0; i < kPatches; ++i) painter.Ball({PatchAt(i), kSoil - 0.1f}, {0.62f, 0.24f}, kEarth);
  painter.Box({middle, kSoil - 0.68f}, {kStep * 2.65f, 0.6f}, 0.16f, Darker(kWood));
  painter.Box({middle, kSoil - 0.26f}, {kStep * 2.7f, 0.16f}, 0.12f, kWood);
}

void CloningMachineController::PaintInFront(PlantPainter& painter) {
  for (const Patch& patch : patches_)
    if (patch.popped) {
      patch.popped->view.PaintShadow(painter, patch.popped->GroundY());
      patch.popped->Paint(painter);
    }
}

}  // namespace Greenvat::Flat
