#pragma once
// How much the device can take. Its level comes from what is known of the device and goes down when the toy
// runs slowly; smooth edges are tried for some visits, and kept when they cost little. All of it is
// remembered for the next time.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "toolkit/visit/Visit.h"

namespace Drivlo {

enum class Device_Performance { Crap = 0, Low = 1, Medium = 2, High = 3 };

class QVSystemSettings final : public engine::Component {
 public:
  static inline Toolkit::PerVisit<Device_Performance> DeviceLevel{Device_Performance::High};
  static inline Toolkit::PerVisit<bool> DeviceAllowAutoShutDown{true}, ExpectedApplicationPause;
  static inline Toolkit::PerVisit<bool> ShouldTestAA, dontUseAA, forceAA;
  static inline Toolkit::PerVisit<int>
      AAconsiderationInt;  // 0: no smooth edges; 1, 2: being tried; 3: settled
  static inline engine::Ref<QVSystemSettings> currentSystemSettings;
  static inline engine::Event<> DeviceLevelChangeCallback, MusicSettingChangeCallback,
      SoundSettingChangeCallback, ForparentsSettingChangeCallback, GeneralSettingChangeCallback;
  static inline Toolkit::PerVisit<bool> allowAATesting, allowDeviceLevelTesting;  // frame times count now

  static Device_Performance LevelOfMemory(int megabytes);
  static void AddQualityLevels();  // with smooth edges and without
  static void TurnOnAA();
  static void TurnAAOff();
  static void PreventShutdown();
  static void FacadeOnOnWebViewWillAppear();
  static void FacadeOnOnWebViewDidDisappear();

  void Fields(engine::FieldVisitor& f) override { f("m_CanShutOffAA", canShutOffAA); }
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

 private:
  void FindDeviceLevel();
  void ConsiderAA();
  void OnSceneLoaded(engine::Scene* scene);
  void Measure();
  void JudgeWorld();
  void StepDown();
  void OnPaused();
  void OnResumed();

  int menuLevelIndex_ = -1;
  bool canShutOffAA = true;
  double changedDeviceLevelTime_ = 0;
  bool saveAllowAATesting_ = false, saveAllowDeviceLevelTesting_ = false, visitedLevel_ = false;
  float highestAverageFramerate_ = -1;  // the longest mean frame time, in seconds
  float capturedSmoothFramerates_[20] = {};
  int capturedFrames_ = 0;
};

}  // namespace Drivlo
