#pragma once
// Drives cars by keys at the desk: arrows steer and drive, the space bar brakes, Tab takes the next car, C
// the next camera, M the map.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class CameraControl;
class CarController;

class CarMain final : public engine::Component {
 public:
  static inline float GEARSPEEDMIN = 0.2f;  // squared: slower than that, it can change between ahead and back
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnGui() override;
  // False when no key is held.
  bool SendInput(CarController& car, bool reverseRequiresStop, bool& brakeRelease);

 private:
  void SelectCar(int car);
  std::vector<engine::Ref<CarController>> Cars;
  int startupCar = 0, m_currentCar = 0;
  engine::Ref<CameraControl> MainCamera;
  bool reverseRequiresStop = true, showHelp = true, guiEnabled = true, reverses_ = false,
       brakeRelease_ = true;
};

// Holds less while it brakes, and says how much it slips.
class SimpleCarWheel final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  float getForwardSlipRatio() const { return m_forwardSlipRatio; }
  float getSidewaysSlipRatio() const { return m_sidewaysSlipRatio; }
  float getDriftFactor() const { return m_driftFactor; }
  bool IsGrounded() const { return m_grounded; }

 private:
  engine::Ref<CarController> car_;
  float m_forwardSlipRatio = 0, m_sidewaysSlipRatio = 0, m_driftFactor = 0;
  float minForwardFriction = 2, maxForwardFriction = 10;
  bool m_grounded = true, isMotor = false;
};

}  // namespace Drivlo
