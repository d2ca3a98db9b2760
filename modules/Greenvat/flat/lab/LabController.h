#pragma once
// The room where the plants live. They are poked, carried and thrown, and find toys on the floor. On the
// shelves stand the machines that lead to the stations; a cord brings down the chart.
#include "modules/Greenvat/flat/chart/ChartOpener.h"
#include "modules/Greenvat/flat/lab/Creatures.h"
#include "modules/Greenvat/flat/lab/LabCameraController.h"
#include "modules/Greenvat/flat/lab/LabResidents.h"
#include "modules/Greenvat/flat/lab/PottedPlantManager.h"
#include "modules/Greenvat/flat/lab/ToyManager.h"
#include "modules/Greenvat/flat/lab/TutorialManager.h"
#include "modules/Greenvat/flat/lab/WateringCan.h"
#include "modules/Greenvat/flat/shell/SceneController.h"

namespace Greenvat::Flat {

// Its picture stands on a shelf, by its foot.
struct LabWorkStation {
  engine::Ref<engine::SceneObject> picture;
  std::string toolScene;
  void Fields(engine::FieldVisitor& f) { f("picture", picture), f("toolScene", toolScene); }
  float press = 0;  // 0 to 1
};

class LabController : public SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void TransitionBack() override { NavigateToProject(); }

 private:
  enum class Touched { Nothing, Chart, Ball, Plant, Can, Pot, Station, Room };
  void BuildShelves();
  void MakeResidents();
  void Watch(CharacterPlant& plant);  // its steps, and where it flies
  void SetUpCreatures();
  void ShowTutorial();
  void PlayTutorial(float seconds);

  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  Touched Touch(engine::Vector2 at);
  void Release(const Finger& finger, bool tapped, bool cancelled);
  LabWorkStation* StationAt(engine::Vector2 point);
  void HoldStation(engine::Vector2 at);
  void HoldRoom(const Finger& finger);
  void ReleaseRoom(engine::Vector2 at, bool tapped);
  bool IsFloor(engine::Vector2 at) const { return at.y < room_.floorFar + 0.5f; }

  void Live(float seconds);
  void HuntFly(float seconds);
  void FollowCamera(float seconds);
  void MoveCamera(float seconds);
  void PoseStations(float seconds);
  void PaintWall();
  void PaintPlants();
  void PaintBulge(PlantPainter& painter) const;

  engine::Ref<engine::MeshRenderer> m_Shelves, m_Plants;
  std::vector<LabWorkStation> m_WorkStations;

  CollisionManager room_;
  Particles particles_;
  LabCameraController camera_;
  TutorialManager tutorial_;
  std::optional<LabResidents> residents_;
  std::optional<PottedPlantManager> pots_;
  std::optional<WateringCan> can_;
  std::optional<ToyManager> toys_;
  std::optional<ChartOpener> chartOpener_;
  std::optional<Clock> clock_;
  std::optional<Spider> spider_;
  std::optional<Fly> fly_;
  static inline int flyAppearCount_ = 0;  // visits since it came last

  Touched touched_ = Touched::Nothing;
  CharacterPlant* held_ = nullptr;
  PottedPlant* pressedPot_ = nullptr;
  LabWorkStation* pressed_ = nullptr;
  engine::Vector2 touchStart_, screenBefore_;
  float touchTime_ = 0, awayFromCamera_ = 0;
  engine::Vector2 bulgeAt_;
  float bulge_ = 0;
  bool isSteered_ = false;
  bool slid_ = false;
};

}  // namespace Greenvat::Flat
