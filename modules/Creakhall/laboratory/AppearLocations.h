#pragma once
// Where the monster can turn up: behind the table, and opposite the balloons.
#include "engine/animation/Curve.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

enum class LaboratoryLocation { None, Table, BalloonThrowing };
enum class MonsterPartEnum { All, Eye, Mouth, Head, Body, Arm, Leg, Nose };

class AppearLocations : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  enum class AppearLocationEnum { None, Throwing, Middle, Table };
  struct AppearLocation {
    engine::Ref<engine::SceneObject> transform;
    MonsterPartEnum referencePart = MonsterPartEnum::All;  // this part of it comes to the place
    AppearLocationEnum appearLocation = AppearLocationEnum::None;
    bool doNotSelectIfMonsterCoversMixpanel = false;
    engine::Curve appearCurve, disappearCurve;  // 1: it is there; 0: as far away as the axis says
    Vector3 movementAxis, scale{1, 1, 1};
    float appearProbability = 1;
    Vector3 computedPosition;
    void Fields(engine::FieldVisitor& f);
    Vector3 At(float share) const { return computedPosition + movementAxis * (1 - share); }
  };
  void Fields(engine::FieldVisitor& f) override { f("appearLocations", appearLocations); }
  // One of those; none when there is no such place.
  AppearLocation* GetAppearLocation(LaboratoryLocation location, bool onlyNonMixpanelCoveringLocations);

 private:
  struct RoomAppearLocations {
    LaboratoryLocation location = LaboratoryLocation::None;
    std::vector<AppearLocation> appearLocations;
    void Fields(engine::FieldVisitor& f) { f("location", location), f("appearLocations", appearLocations); }
    AppearLocation* GetLocation(bool onlyNonMixpanelCoveringLocations);
  };
  std::vector<RoomAppearLocations> appearLocations;
};

}  // namespace Creakhall
