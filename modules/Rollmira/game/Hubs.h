#pragma once
// What content says once for the whole restaurant: how things move, and the colours between the stations.
#include "modules/Rollmira/stations/StationType.h"
#include "toolkit/motion/Curves.h"

namespace Rollmira {

// Curves by area and name: hub->tray["openCurve"].x(time). Where three axes are meant, they share the
// seconds.
class AnimationCurveHub : public engine::Asset {
 public:
  using Table = engine::Ref<Toolkit::CurveTable>;
  void Fields(engine::FieldVisitor& f) override;
  // How food of that feel is squashed.
  const Toolkit::Vector3AnimationCurve& GetFeelCurves(std::string_view feel) const;

  Table general, accessories, tools, tray, food, condiments, conveyorBelt, character, camera, shapeMachine,
      plating, rollTool, fryingPan, depthFakePhysics, fridgeStation, plateStack, shadows, radio, heat, gui,
      characterAudio;
};

const AnimationCurveHub& Curves();

// Those of one area, by name.
template <AnimationCurveHub::Table AnimationCurveHub::*kTable>
const Toolkit::Vector3AnimationCurve& CurveOf(const char* name) {
  return (*(Curves().*kTable))[name];
}
constexpr auto PlatingCurve = &CurveOf<&AnimationCurveHub::plating>;
constexpr auto MachineCurve = &CurveOf<&AnimationCurveHub::shapeMachine>;
constexpr auto PanCurve = &CurveOf<&AnimationCurveHub::fryingPan>;

class TransitionsHub : public engine::Asset {
 public:
  struct StationColor {
    StationType station = StationType::None;
    engine::Color color;
    void Fields(engine::FieldVisitor& f) { f("station", station), f("color", color); }
  };
  void Fields(engine::FieldVisitor& f) override;
  engine::Color GetStationColor(StationType type) const;

  engine::Color toRestaurantFromTitleColor, toTitlefromRestaurantColor, defaultColor;
  std::vector<StationColor> stationColors;
};

// How much food there may be.
class StationLimitsHub : public engine::Asset {
 public:
  struct StationLimit {
    StationType station = StationType::None;
    float maxSceneFoodAreaCoverage = -1;
    int maxSceneFoodCount = -1;
    void Fields(engine::FieldVisitor& f) {
      f("station", station), f("maxSceneFoodAreaCoverage", maxSceneFoodAreaCoverage);
      f("maxSceneFoodCount", maxSceneFoodCount);
    }
  };
  void Fields(engine::FieldVisitor& f) override;

  int maxTrayFoodCount = 100, maxVisibleFoodsPerPlate = 20, maxCutsPerFood = 10;
  float fullScreenAreaCoverage = 2, minFoodArea = 0.1f, minFoodMeshArea = 0.01f,
        minFoodColliderSqrArea = 0.05f;
  std::vector<StationLimit> stationLimits;
};

}  // namespace Rollmira
