#pragma once
// Fleas in a thick fur: wave after wave is scratched out and goes into the jar.
#include "engine/render/Mesh.h"
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/Bug.h"

namespace Critterdoc {

class Heal_Dog : public engine::Component {
 public:
  static inline engine::Ref<Heal_Dog> HealDogInstance;
  static void BugDone();  // one is in the jar
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(Begin()); }
  void OnDestroy() override { HealDogInstance = nullptr; }
  void SpawnSomeBugs(engine::Vector3 pos);
  void BugsLaugh();

 private:
  engine::Routine Begin();
  void SpawnSomeHairs();
  engine::Vector2 RandomPixel(float belowTop) const;
  void NextWave();
  engine::Routine FinishScene();
  int MaxBugsPerScratch = 3, Waves = 3, Hairs = 75;
  std::vector<engine::Ref<engine::SceneObject>> BugTemplates;
  engine::Ref<engine::Material> HairMat;
  std::vector<engine::Ref<engine::Mesh>> HairMeshes;
  engine::Ref<engine::SceneObject> FootTemplate;
  engine::Ref<Burken> burken;
  Sounds fleaShouts;
  engine::Vector2 HairSize{1, 1}, halfHair_;  // in the world; in pixels
  engine::Ref<engine::Animation> FootAnim;
  int wave_ = 0, currentBugs_ = 0;
};

}  // namespace Critterdoc
