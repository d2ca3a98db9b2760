#pragma once
// Drives cars by keys at the desk: arrows steer and drive, the space bar brakes, Tab takes the next car, C
// the next camera, M the map.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/visit/Visit.h"

namespace Drivlo {

class CameraControl;
class CarController;

class CarMain final : public engine::Component {
 public:
  // Squared: slower than that, it can change between ahead and back.
  static inline Toolkit::PerVisit<float> GEARSPEEDMIN{0.2f};

  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnGui() override;
  // False when no key is held.
  bool SendInput(CarController& car, bool reverseRequiresStop, bool& brakeRelease);

 private:
  void SelectCar(int car);
  CarController& Current() const;

  std::vector<engine::Ref<CarController>> Cars;
  engine::Ref<CameraControl> MainCamera;
  int startupCar = 0, currentCar_ = 0;
  bool reverseRequiresStop = true, showHelp = true, guiEnabled = true;
  bool reverses_ = false, brakeRelease_ = true;
};

}  // namespace Drivlo
