#pragma once
// The mode in which the child builds the world. The car is lifted out, everything flies home and stands
// still, and the shelf comes. Afterwards everything is at home where it stands, and the car drops back in. In
// a world of the child's own all that is kept in a file, at each change.
#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/editor/WorldSaveContainer.h"

namespace Drivlo {

class QVDraggable;
class QVMainCamera;
class QVShelfSetup;

class QVEditor final : public engine::Component {
 public:
  static inline bool isEditing = false, buttonInputSystemBusy = false, deleteMode = false;
  static inline engine::Ref<QVEditor> activeEditor;
  static void CleanStaticObjects();
  // The nearest place that lies so far inside the world's edges.
  static engine::Vector3 Inside(engine::Vector3 place, float margin);

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

  // False while something else is under way.
  bool ActivateEditingMode();
  bool DeactivateEditingMode();
  void StartRestore();
  void SetDeleteMode(bool on);
  void DeleteAll();
  void Save();
  static std::string Path();

 private:
  engine::Routine Enter();
  engine::Routine Leave();
  engine::Routine Restore();
  engine::Routine DoHomingAnimations();
  void DropToFloorAlot();
  void HoldCar();
  engine::Routine Arrive();
  engine::Routine LiftCar();
  engine::Routine DropCar();
  engine::Routine DeleteAllObjects();
  void Load();
  void Build(const WorldSaveContainer& world);

  bool levelIsEditable = false;
  float homingTime = 0.65f;
  engine::Ref<QVMainCamera> mainCam;
  engine::Ref<QVShelfSetup> m_Shelf;
  engine::Ref<engine::TextAsset> m_FirstWorld;
  engine::Ref<engine::SceneObject> m_TopLeft, m_BottomRight;
  size_t curDropIndex = 0;
  engine::Vector3 savedCarPosition;
  engine::Quaternion savedCarRotation;
};

}  // namespace Drivlo
