#pragma once
// The room where the plants live. They walk about, look at the finger, and are poked, carried and thrown. On
// the shelves stand the machines that lead to the stations.
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/chart/ChartOpener.h"
#include "modules/Greenvat/lab/Creatures.h"
#include "modules/Greenvat/lab/LabCameraController.h"
#include "modules/Greenvat/lab/SeedlingManager.h"
#include "modules/Greenvat/lab/ToyManager.h"
#include "modules/Greenvat/lab/TutorialManager.h"
#include "modules/Greenvat/lab/WateringCan.h"
#include "modules/Greenvat/shell/SceneController.h"

namespace Greenvat {

// Its picture stands on a shelf, by its foot.
struct LabWorkStation {
  engine::Ref<engine::SceneObject> picture;
  std::string toolScene;
  void Fields(engine::FieldVisitor& f) { f("picture", picture), f("toolScene", toolScene); }
  float press = 0;
};

class LabController : public SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void TransitionBack() override { NavigateToProject(); }

 private:
  struct Resident {
    std::unique_ptr<CharacterPlant> plant;
    float nextWalk = 0;
  };
  // On its way into the pot.
  struct PottedSeedling {
    std::unique_ptr<CharacterPlant> seedling;
    engine::Vector2 from;
    float time = 0;  // below 0 it waits
  };
  enum class Touched { Nothing, Chart, Plant, Ball, Can, Pot, Station, Room };

  void BuildShelves();
  void MakeResidents();
  void SetUpPots();
  void SetUpCreatures();
  void ShowTutorial();
  void PlayTutorial(float seconds);
  void Watch(CharacterPlant& plant);  // its steps, and where it flies
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  CharacterPlant* PlantAt(engine::Vector2 point) const;
  LabWorkStation* StationAt(engine::Vector2 point);
  PottedPlant* PotAt(engine::Vector2 point);
  void HoldRoom(const Finger& finger);
  void ChoosePlant(CharacterPlant& plant);
  void MoveSeedlingsToPot(PottedPlant& pot);
  void PotSeedlings(float seconds);

  void Live(float seconds);
  void Wander(Resident& resident, float seconds);
  void FollowCamera(float seconds);
  void Meet();
  void MoveCamera(float seconds);
  void PoseStations(float seconds);
  void Paint();
  CharacterPlant& Current() const { return *residents_.front().plant; }
  const CharacterPlant& SeedlingParent() const;
  std::vector<CharacterPlant*> AllPlants() const;  // the current plant first, the seedlings last

  engine::Ref<engine::MeshRenderer> m_Shelves, m_Plants;
  std::vector<LabWorkStation> m_WorkStations;

  CollisionManager room_;
  Particles particles_;
  std::vector<Resident> residents_;  // the current plant first
  SeedlingManager seedlings_;
  std::vector<PottedPlant> pots_;
  PottedPlant* pressedPot_ = nullptr;
  std::vector<PottedSeedling> potted_;
  size_t pottedCount_ = 0;
  std::optional<WateringCan> can_;
  std::optional<ToyManager> toys_;
  std::optional<ChartOpener> chartOpener_;
  TutorialManager tutorial_;
  std::optional<Clock> clock_;
  std::optional<Spider> spider_;
  std::optional<Fly> fly_;
  static inline int flyAppearCount_ = 0;  // visits since it came last
  LabCameraController camera_;
  Touched touched_ = Touched::Nothing;
  CharacterPlant* held_ = nullptr;
  LabWorkStation* pressed_ = nullptr;
  engine::Vector2 touchStart_, screenBefore_;
  float touchTime_ = 0, sinceMeeting_ = 0, awayFromCamera_ = 0;
  bool slid_ = false;
};

}  // namespace Greenvat
