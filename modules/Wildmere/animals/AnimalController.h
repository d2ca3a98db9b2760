/*
 * Holds the instances of the spawned animals together with the textures, curves and times that
 * animals share. The register owns the instances, and the pointers that SpawnAnimal and
 * GetAnimalsInArea hand out are only borrowed. The static collision tests need no controller and
 * share one filter, so both judge a place by the same obstacles.
 */
#pragma once
// All animals: who comes, who leaves, and who is heard.
#include <memory>
#include <unordered_map>

#include "engine/animation/Curve.h"
#include "modules/Wildmere/animals/AnimalObjectInstance.h"
#include "modules/Wildmere/effects/AnimalTrail.h"
#include "modules/Wildmere/food/FoodCategory.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class AnimalController final : public Toolkit::SingleBehaviour<AnimalController> {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using TextureRef = engine::Ref<engine::Texture>;
  using Action = engine::Delegate<void(AnimalObjectInstance&)>;
  // Used for scattering, testing and occupying a place alike, so the space that was tested is the
  // space that is taken.
  static constexpr float ANIMAL_SPAWN_RADIUS = 0.6f;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnDestroy() override;

  // None when there are enough, or when the place is taken.
  AnimalObjectInstance* SpawnAnimal(Vector2 position, const engine::Ref<AnimalGameObject>& animal,
                                    AnimalPopulationInstance& popInst, BioSphere& bioSphere,
                                    const Vector3& emitPos);
  // The instance is deleted by the end of this call, so neither the reference nor a pointer to it
  // may be used afterwards.
  void RemoveAnimal(AnimalObjectInstance& animalInst);
  static int GetCollsionFilter(bool flying) {
    using Mask = CollisionMask;
    // In the air only other animals are in the way. On the ground tree stems and solid foliage
    // block as well.
    return flying ? Mask::Animal : Mask::TreeStem | Mask::Animal | Mask::SolidSubFoilage;
  }
  static bool TestCollision(Vector2 position, float radius, bool flying) {
    return WildmereLib::TestCollisionMasked(position, radius, GetCollsionFilter(flying));
  }
  static int TestAllCollisions(Vector2 position, float radius, bool flying) {
    return WildmereLib::TestAllCollisionsMasked(position, radius, GetCollsionFilter(flying));
  }
  std::vector<AnimalObjectInstance*> GetAnimalsInArea(Vector2 position, float radius) const;
  void ForeachAnimal(const Action& action) const;
  void ShowOverViewAnimals();
  void ShowZoomViewAnimals();
  // Fires once the new animal is registered, so a listener may already look it up.
  engine::Event<AnimalCategory> OnAnimalSpawned;

  // What animals share.
  engine::Ref<AnimalTrail> Trail;          // template
  engine::Ref<engine::Mesh> ThoughtModel;  // a bubble
  TextureRef SurpriseTexture;
  TextureRef FoodTexture(FoodCategory food) const;
  // AnimalGameObject::Grow hands these durations and the curves below to its tweens: the plain
  // pair for a step to the next age, the Full pair for an adult that only swells.
  float GrowDuration = 1.48f, FullGrowDuration = 1.48f, HungerTime = 30;
  engine::Curve GrowCurve = engine::Curve::Ease(0, 1), FullGrowCurve = engine::Curve::Ease(0, 1);

 private:
  void ChooseLoops();
  int MaxGlobalAnimalPopulation = 35, MaxAmbientLoops = 5;
  float AnimalAmbientSoundRadius = 18, AmbientSoundPeriod = 2, ambientTimer_ = 0;
  TextureRef AcornTexture, MushroomTexture, BlueBerryTexture, RedBerryTexture, FishTexture;
  // Taking an entry out ends the life of its animal, unless the entry is held on to as
  // RemoveAnimal does.
  std::unordered_map<CollisionRef, std::unique_ptr<AnimalObjectInstance>> animalRegister_;
  // Replaced as a whole by ChooseLoops, so an animal that walks up has to wait for the next
  // choice.
  std::vector<engine::Ref<AnimalGameObject>> currentLoops_;  // who is heard
};

}  // namespace Wildmere
