#pragma once
// What the scenes of this toy tell each other: which world is to be opened, and what is known of all visits.
// It begins anew with each visit.
#include <memory>

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "modules/Jiggum/saves/ApplicationData.h"
#include "toolkit/visit/Visit.h"

namespace Jiggum {

enum class OpenWorldState { LatestWorld = 0, NewWorld = 1, LoadWorld = 2, LatestWorldWithPhoto = 3 };

class GameState {
 public:
  static void PrepareLoadWorld(int64_t id);
  static void PrepareNewWorld(int64_t id);  // 0: an empty one
  static void PrepareLatestWorldWithPhoto(const engine::Ref<engine::Texture>& photo);
  static bool ShouldLoadLatestWorld();
  static bool HasPhotoToPlace() { return photoToPlace_->Alive(); }
  static engine::Ref<engine::Texture> PopPhotoToPlace() { return std::exchange(*photoToPlace_, nullptr); }

  static ApplicationData& GetApplicationData();
  static bool HasShownTutorial() { return GetApplicationData().HasShownTutorial(); }
  static bool ShouldShowTutorial() {
    return !HasShownTutorial() && openWorldState_ == OpenWorldState::NewWorld;
  }
  static int32_t GetCounterValue(const std::string& name) {
    return GetApplicationData().GetCounterValue(name);
  }
  static void IncrementCounter(const std::string& name) { GetApplicationData().IncrementCounter(name); }

  static inline Toolkit::PerVisit<int64_t> currentWorldId{-1};

 private:
  static inline Toolkit::PerVisit<OpenWorldState> openWorldState_{OpenWorldState::LatestWorld};
  static inline Toolkit::PerVisit<engine::Ref<engine::Texture>> photoToPlace_;
  static inline Toolkit::PerVisit<std::shared_ptr<ApplicationData>> applicationData_;
};

// Shows its object only the first few times.
class ActivationCountLimiter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  std::string m_CounterName;
  int m_ActivationLimit = 5;
};

// Where somebody may want to count what children do. Nothing is sent.
class Analytics {
 public:
  static void SendCreatedWorldEvent() {}
  static void SendDeletedWorldEvent() {}
  static void SendSelectedPhotoEvent(bool /*hasCode*/) {}
  static void SendPressedCameraRollEvent() {}
};

}  // namespace Jiggum
