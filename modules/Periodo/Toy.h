#pragma once
// The way into the toy, and what all of it shares. It is left by the home button: LabController.
#include "engine/scene/Component.h"
#include "framework/app/start/SimpleFlowSceneController.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

class ContentInfo : public Toolkit::ToyInfo {};

// Who sees the fingers first: the highest.
struct TouchPriority {
  static constexpr int Watching = -10;  // also fingers that others took
  static constexpr int GUI = 0, Tools = 10, PulldownChart = 20, Toys = 30, Blob = 40;
};

// What a body of the flat world is; contacts are told by it.
struct CollisionTag {
  static constexpr int Blob = 101, BlobTrigger = 102, Ground = 201, Wall = 202, Roof = 203, NonSticky = 1337;
  static bool IsRoom(int tag) { return tag >= Ground && tag <= Roof; }
};

// What touches what in the flat world.
struct BodyLayer {
  static constexpr int32_t Room = 1, BlobCore = 2, BlobBone = 4, Toy = 8, ToyShield = 16, FlyingToy = 32;
};

// Leads on to the next scene as soon as its own has been shown.
class IntroController : public VornaletApp::SimpleFlowSceneController {
 public:
  void OnSceneDidTransitionIn(Controller* controller, Transition* transition) override;
};

// Makes the drawing ready, once a visit.
class ApplicationConfig : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

 private:
  engine::Routine Warmup();
  engine::Ref<Toolkit::DeviceLockFilter> MSAAFilter;
  std::vector<std::string> shaders;
  static inline Toolkit::PerVisit<bool> hasRun_{false};
};

}  // namespace Periodo
