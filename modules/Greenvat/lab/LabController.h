#pragma once
// The room where the plants live. They walk about, look at the finger, and are poked, carried and thrown. On the shelves stand
// the machines that lead to the stations.
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/lab/LabCameraController.h"
#include "modules/Greenvat/lab/SeedlingManager.h"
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
  enum class Touched { Nothing, Plant, Station, Room };

  void BuildShelves();
  void MakeResidents();
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  CharacterPlant* PlantAt(engine::Vector2 point) const;
  LabWorkStation* StationAt(engine::Vector2 point);
  void HoldRoom(const Finger& finger);
  void ChoosePlant(CharacterPlant& plant);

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
  LabCameraController camera_;
  Touched touched_ = Touched::Nothing;
  CharacterPlant* held_ = nullptr;
  LabWorkStation* pressed_ = nullptr;
  engine::Vector2 touchStart_, screenBefore_;
  float touchTime_ = 0, sinceMeeting_ = 0, awayFromCamera_ = 0;
  bool slid_ = false;
};

}  // namespace Greenvat
