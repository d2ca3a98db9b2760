/*
 * Plays a flea hunt in waves. Begin sets up the foot, the fur and the first two bunches of bugs;
 * each bug done lowers a shared count through the static BugDone, and at zero NextWave either
 * plays the foot's clip again or ends the scene. The foot's events get this script as their owner,
 * and SpawnSomeBugs adds what it creates to the count. Pixel sizes are worked out before anything
 * is placed, since RandomPixel depends on them.
 */
#include "modules/Critterdoc/heal/Heal_Dog.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/tools/GrabJoint.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Critterdoc {

constexpr float kGamePlane = 0;

void Heal_Dog::Fields(FieldVisitor& f) {
  f("MaxBugsPerScratch", MaxBugsPerScratch), f("Waves", Waves), f("BugTemplates", BugTemplates),
      f("HairMat", HairMat), f("HairMeshes", HairMeshes), f("FootTemplate", FootTemplate), f("Hairs", Hairs),
      f("burken", burken), f("fleaShouts", fleaShouts), f("HairSize", HairSize);
}

Routine Heal_Dog::Begin() {
  // BugDone is static and reaches the scene through this, so it is set before the first bug
  // exists.
  HealDogInstance = this;
  if (FootTemplate) {
    Ref<SceneObject> foot = SceneObjectUtil::Instantiate(FootTemplate);
    FootAnim = foot->GetBelow<Animation>(Inactive::kInclude);
    if (Ref<FootAnimEvents> events = foot->GetBelow<FootAnimEvents>(Inactive::kInclude))
      events->MyOwnerScript = this;
  }
  if (!FootAnim) {
    Log::Error("No foot O_o?");
    co_return;
  }
  halfHair_ = {PixelsOf(HairSize.x, kGamePlane) / 2, PixelsOf(HairSize.y, kGamePlane) / 2};
  co_await NextFrame();  // the jar has its place now
  SpawnSomeHairs();
  co_await Seconds(1.5f);
  ++wave_;
  BugsLaugh();
  for (int i = 0; i < 2; ++i) {
    SpawnSomeBugs(WorldPoint(RandomPixel(halfHair_.y), kGamePlane));
    co_await Seconds(0.75f);
  }
  if (Burken::BurkAnim) Burken::BurkAnim->Play();
}

// Above the jar, and so far below the top.
Vector2 Heal_Dog::RandomPixel(float belowTop) const {
  // The jar's height plus half a tuft. On a low screen the upper bound could fall below this, and
  // max then keeps the range from turning round.
  float low = halfHair_.y + Burken::BurkOnScreenSize.y;
  return {Random::Range(halfHair_.x, static_cast<float>(Screen::Width()) - halfHair_.x),
          Random::Range(low, std::max(low, static_cast<float>(Screen::Height()) - belowTop))};
}

// --- The fur: tufts that keep their distance, in one mesh.

void Heal_Dog::SpawnSomeHairs() {
  const float apart = 0.3f * static_cast<float>(Screen::Width());
  std::vector<Vector2> places;
  std::vector<Mesh::Part> parts;
  // Gives up after a run of misses, so a full screen cannot hang the loop. A hit sets the count
  // back: with 75 hairs, the next place gets 299 tries.
  for (int tries = 0; static_cast<int>(places.size()) < Hairs && tries < Hairs * 4 && !HairMeshes.empty();
       ++tries) {
    Vector2 place = RandomPixel(2 * halfHair_.y);
    if (std::any_of(places.begin(), places.end(),
                    [&](Vector2 other) { return Distance(place, other) < apart; }))
      continue;
    tries = 0;
    places.push_back(place);
    parts.push_back({HairMeshes[Random::Range(0, static_cast<int>(HairMeshes.size()))],
                     Matrix4::Translate(WorldPoint(place, kGamePlane))});
  }
  Ref<SceneObject> holder = SceneObjectUtil::CreateGameObject("HairMeshHolder");
  Ref<MeshRenderer> fur = holder->Add<MeshRenderer>();
  fur->SetSharedMaterial(HairMat);
  fur->SetSharedMesh(Mesh::Combine(parts));
}

// --- The fleas

void Heal_Dog::SpawnSomeBugs(Vector3 pos) {
  if (BugTemplates.empty()) return;
  // The upper bound is excluded, hence the + 1: a maximum of 3 gives 1, 2 or 3.
  int count = Random::Range(1, MaxBugsPerScratch + 1);
  for (int i = 0; i < count; ++i) {
    const Ref<SceneObject>& one = BugTemplates[Random::Range(0, static_cast<int>(BugTemplates.size()))];
    SceneObjectUtil::Instantiate(one, pos, Quaternion());
  }
  currentBugs_ += count;
}

void Heal_Dog::BugsLaugh() { Say(Get<AudioSource>(), fleaShouts); }

void Heal_Dog::BugDone() {
  if (HealDogInstance && --HealDogInstance->currentBugs_ == 0) HealDogInstance->NextWave();
}

void Heal_Dog::NextWave() {
  // Begin counts the first wave as 1. With 3 waves, the foot's clip plays again when the bugs run
  // out at 1 and 2; at 3 it is over.
  if (wave_ == Waves) {
    StartRoutine(FinishScene());
    return;
  }
  ++wave_;
  FootAnim->Rewind();
  FootAnim->Play();
}

Routine Heal_Dog::FinishScene() {
  BlockInput();
  co_await burken->AnimateFinishBurk();
  GoToFeeding();
}

}  // namespace Critterdoc
