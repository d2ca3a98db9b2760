#pragma once
// Leads from one of the toy's scenes to the next: the picture fades out while the camera moves, and in again.
#include "modules/Periodo/game/ScreenCover.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

class SceneSwitch
    : public Toolkit::SingleBehaviour<SceneSwitch, Toolkit::SinglePolicy::kAnyClears, ScreenCover> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;

  // What is asked while it fades is ignored. The camera flies to the target when it zooms in.
  void StartFaidOut(const std::string& scene, const engine::Vector3& target = {});
  void StartFaidOutWhite(const std::string& scene);
  void StartFaidIn();

  bool Faiding = false;
  bool ForceCongratulations = false;  // whatever the next fade is asked for, it leads there
  static inline Toolkit::PerVisit<bool> SkipNextFadeIn{false}, wasWhiteFalg{false};

 private:
  engine::Routine FaidOut(std::string scene, engine::Vector3 from, engine::Vector3 to);
  engine::Routine Clear();
  engine::Routine FaidIn(engine::Vector3 from, engine::Vector3 to);
  engine::SceneObject& Moved() const { return MainCamera ? *MainCamera : Owner(); }
  bool IntroZoomsOut = false, AnimateCamera = true;
  bool hasBegun_ = false;
  engine::Ref<engine::SceneObject> MainCamera;
};

// In the empty scene between two: as bright as the fades around it.
class BufferBackground : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  static engine::Color ChartColor() { return {1, 0.95f, 0.83f}; }

 private:
  engine::Color chartColor = ChartColor();  // where the next scene begins without a fade
};

}  // namespace Periodo
