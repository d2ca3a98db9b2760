#pragma once
// What all scenes of the laboratory share: the child's progress, the sounds, and the way from one to the
// next.
#include "modules/Greenvat/shell/AudioHub.h"
#include "modules/Greenvat/shell/GameManager.h"
#include "toolkit/pictures/PaintedToy.h"

namespace engine {
class AudioSource;
}

namespace Greenvat::Flat {

class SceneController : public Pictures::PaintedToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  virtual void TransitionBack() { TransitionTo("Lab"); }

 protected:
  void TransitionTo(const std::string& scene);
  void ShowNewSpecies();  // the chart comes down for the current plant
  bool IsPreparingSceneLoad() const { return isPreparingSceneLoad_; }
  void SaveData() {
    sinceSave_ = 0;
    Game().SaveData();
  }
  ApplicationDataManager& Data() { return Game().Data(); }
  const PlantSaveData& CurrentPlant() const { return Game().CurrentPlant(); }
  void ChangeCurrentPlant(int32_t id) { Game().ChangeSavedCurrentPlant(id); }
  const PlantHub& Species() const { return *m_PlantHub; }
  const AudioHub& Sounds() const { return *m_AudioHub; }

 private:
  void OnBackKey() { TransitionBack(); }
  void FollowMusicSwitch();  // of the parents
  engine::Ref<PlantHub> m_PlantHub;
  engine::Ref<AudioHub> m_AudioHub;
  engine::Ref<engine::AudioSource> m_Music;
  float sinceSave_ = 0;
  bool isPreparingSceneLoad_ = false;
};

}  // namespace Greenvat::Flat
