#pragma once
// What lies on the lab's floor: mushrooms that burst, flowers to wear, and a ball. They lie where they were
// when the child comes back from a station.
#include "modules/Greenvat/toys/AttachingFlower.h"
#include "modules/Greenvat/toys/ExplodingMushroom.h"
#include "modules/Greenvat/toys/PotatoBall.h"
#include "toolkit/visit/Visit.h"

namespace Greenvat {

class ToyManager : public Toolkit::SingleBehaviour<ToyManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Vector3 = engine::Vector3;
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  // Something grows where a wet plant has walked.
  void AddToyFromWetness(const Vector3& position);
  void OnCharacterFootstep(const Vector3& position, CharacterPlant& character);
  std::optional<Vector3> GetClosestToy(const Vector3& position, float minDist) const;

 private:
  using Size = ExplodingMushroom::Size;
  struct MushroomInfo {
    Vector3 position;
    Size size;
  };
  void AddMushroom(const Vector3& position, Size size, bool isNew);
  void AddFlower(const Vector3& position, bool isNew);
  void Announce(const Vector3& position) const;
  bool IsInView(const Vector3& position) const;
  Vector3 GetRandomPositionOnTable() const;
  bool CanSpawnAt(const Vector3& position) const;

  engine::Ref<engine::SceneObject> smallMushroom, mediumMushroom, largeMushroom, ball;
  FlowerLooks attachingFlower;
  Vector2 minMaxToySpawnX{-14, 14}, minMaxToySpawnZ{-7, 0};
  std::vector<engine::Ref<ExplodingMushroom>> instantiatedMushrooms_;  // as they are in mushroomInfos
  std::vector<engine::Ref<AttachingFlower>> availableFlowers_;         // as they are in flowerPositions
  engine::Ref<PotatoBall> ball_;
  static inline Toolkit::PerVisit<std::vector<MushroomInfo>> mushroomInfos_;
  static inline Toolkit::PerVisit<std::vector<Vector3>> flowerPositions_;
  float nextToySpawnDelay_ = 0, time_ = 0;
  Vector3 nextToySpawnPosition_;
};

}  // namespace Greenvat
