#pragma once
// The mode in which the child builds the world. The car is lifted out, everything flies home, and the shelf
// comes. Afterwards everything is at home where it stands, and the car drops back in. While driving, all
// things can be sent home, too. A world of the child's own is kept in a file, at each change.
#include <map>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "modules/Drivlo/saves/WorldSaveContainer.h"
#include "toolkit/visit/Visit.h"

namespace Drivlo {

class QVDraggable;
class QVGUIController;
class QVHoming;
class QVLivingObject;
class QVMainCamera;
class QVShelfItem;

class QVEditor final : public engine::Component {
 public:
  static inline Toolkit::PerVisit<bool> isEditing, buttonInputSystemBusy, deleteMode, switchingToEditMode;
  static inline engine::Ref<QVDraggable> draggingObject;
  static inline engine::Ref<QVEditor> activeEditor;
  static inline engine::Vector2 WorldTopLeft, WorldBottomRight;  // x and z
  // All things are on their way home, or the editor is left.
  static inline engine::Event<bool> EditorModeChanged;
  static inline engine::Event<bool> RestoreObjectsCallback;  // they have come home, and the car drives on
  static bool IsOwnWorld();                                  // the scene that children build
  // The nearest place that lies so far inside the world's edges.
  static engine::Vector3 Inside(engine::Vector3 place, float margin);

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnQuit() override { Save(); }

  // False while something else is under way.
  static bool ActivateEditingMode();
  static bool DeactivateEditingMode();
  bool IsSwitching() const { return switchingToEditMode || homingUnderway || isLeaving_; }
  void StartRestore();
  void SetDeleteMode(bool newMode);
  void DeleteAll();
  void Load();
  void Save();
  static std::string Path();

  void RefreshHomingObjectsList();
  void RefreshLivingObjectsList();
  engine::Routine DeferredRefreshLists();  // once what was destroyed is gone
  const std::vector<engine::Ref<QVDraggable>>& GetDraggables() const { return draggableObjects_; }
  bool Forget(const QVDraggable& object);  // it is no part of the file any more
  void ShowPuff(const QVDraggable& object);

  void PlayPickSound() { Play(editorPickSound); }
  void PlayButtonReleaseSound() { Play(buttonReleaseSound); }
  void PlayShelfSound(bool down) { Play(down ? shelfDownSound : shelfUpSound); }
  void PlayCleanUpSound() { Play(cleanUpSound); }
  void PlayDeleteSound(bool overrideSound);

  bool levelIsEditable = false, DeletingAllItems = false, homingUnderway = false;
  engine::Ref<QVGUIController> controller;
  engine::Ref<engine::SceneObject> objectsFolder;
  std::vector<engine::Ref<QVItemConfigHolder>> allItemConfigHolders;
  std::map<std::string, engine::Ref<QVShelfItem>> shelfItemsByPrefabName;

 private:
  using Clip = engine::Ref<engine::AudioClip>;
  void Play(const Clip& clip);
  void FindEdges();
  engine::Routine LoadSoon();

  engine::Routine _ActivateEditingMode();
  engine::Routine _DeactivateEditingMode();
  void ClampCar();
  engine::Routine LiftCarFromWorld();
  engine::Routine AnimateCarDrop();
  void MoveClouds(bool up);
  void AwakenLivingObjects();
  void BringAllDown();

  void StartHomingAnimations();
  engine::Routine DoHomingAnimations();
  engine::Routine FlyAllHome();
  engine::Routine LiftCar();
  engine::Routine DeleteAllObjects();
  void DropToFloorAlot();

  engine::Ref<engine::SceneObject> GroundCollider, DestroyParticle;
  Clip liftCarSound, cleanUpSound, editorPickSound, buttonReleaseSound, shelfUpSound, shelfDownSound;
  std::vector<Clip> deleteSounds;
  engine::Ref<engine::TextAsset> m_FirstWorld;  // for who hasn't built one yet
  engine::Ref<QVMainCamera> mainCam_;
  std::vector<engine::Ref<engine::SceneObject>> clouds_;
  std::vector<engine::Ref<QVHoming>> homingObjects_;
  std::vector<engine::Ref<QVDraggable>> draggableObjects_;
  std::vector<engine::Ref<QVLivingObject>> livingObjects_;
  engine::Vector3 savedCarPosition_;
  size_t curDropIndex_ = 0;
  float homingTime = 0.65f;
  double prevDeleteTime_ = 0;
  bool isLeaving_ = false;
};

}  // namespace Drivlo
