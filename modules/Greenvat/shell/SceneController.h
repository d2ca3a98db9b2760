#pragma once
// What all scenes of the laboratory share: the child's progress, the sounds, and the way from one to the
// next.
#include <memory>

#include "modules/Greenvat/plants/ApplicationDataManager.h"
#include "modules/Greenvat/shell/AudioHub.h"
#include "toolkit/pictures/PaintedToy.h"

namespace engine {
class AudioSource;
}

namespace Greenvat {

class SceneController : public Pictures::PaintedToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnDestroy() override {
    if (!isPreparingSceneLoad_) SaveData();
  }
  virtual void TransitionBack() { TransitionTo("Lab"); }

  // The scene that was left last, and what its plant took with it. All of it is forgotten when the toy is
  // left.
  static inline std::string previousLoadedSceneName;
  static inline NurtureEffectType savedNurtureEffect = NurtureEffectType::None;
  static inline int numberOfSeedlings = 0, seedlingParent = 0;
  static inline bool openWithEvolvedPlant = false;  // the chart shows who the current plant has become
  static constexpr int kMostSeedlings = 5;
  static void ClearStatics();

 protected:
  void TransitionTo(const std::string& scene);
  void ShowNewSpecies();  // the chart comes down for the current plant
  bool IsPreparingSceneLoad() const { return isPreparingSceneLoad_; }
  bool SaveData();  // false when it can't be written now; that is reported
  ApplicationDataManager& Data() { return *data_; }
  const PlantSaveData& CurrentPlant() const;
  void ChangeCurrentPlant(int32_t id);  // its seedlings stay behind
  const PlantHub& Species() const { return *m_PlantHub; }
  const AudioHub& Sounds() const { return *m_AudioHub; }

 private:
  void OnBackKey() { TransitionBack(); }
  void CheckResetData();
  void FollowMusicSwitch();  // of the parents
  engine::Ref<PlantHub> m_PlantHub;
  engine::Ref<AudioHub> m_AudioHub;
  engine::Ref<engine::AudioSource> m_Music;
  std::unique_ptr<ApplicationDataManager> data_;
  float sinceSave_ = 0;
  bool isPreparingSceneLoad_ = false;
};

}  // namespace Greenvat
