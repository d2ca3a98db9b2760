#pragma once
// The root of the play scene. It opens the world, runs and saves it, leads to its other side, and leaves it.
#include <optional>

#include "modules/Jiggum/cameras/GameCamera.h"
#include "modules/Jiggum/characters/JCharacterView.h"
#include "modules/Jiggum/game/CullingManager.h"
#include "modules/Jiggum/game/GameState.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/game/WorldInputManager.h"
#include "modules/Jiggum/gui/GUIManager.h"
#include "modules/Jiggum/gui/buttons/HardwareButtons.h"
#include "modules/Jiggum/gui/toolbar/GuiScrollBall.h"
#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/jellies/JellyGroup.h"
#include "modules/Jiggum/objects/ObjectCarrier.h"
#include "modules/Jiggum/tutorial/TutorialManager.h"
#include "modules/Jiggum/world/World.h"
#include "toolkit/screen/FadeQuad.h"

namespace Jiggum {

// What the scene may set.
struct SettingsHub {
  float SaveIntervalSeconds = 5, PushCameraLength = 0.075f;  // that share of the view
  int MaxMovableJellyCount = 30;
  void Fields(engine::FieldVisitor& f);
};

class Jellies : public RootBehaviour<Jellies> {
 public:
  ~Jellies() override;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void LateTick() override;
  void _LateTick() override;
  void Unsetup() override;
  void OnPause(bool paused) override;

  // --- What others ask for. The first ones are none in other scenes.
  static World* CurrentWorld() { return Instance() ? Instance()->world_.get() : nullptr; }
  static GUIManager* Gui() { return Instance() ? &Instance()->guiManager : nullptr; }
  static TutorialManager* Tutorial() { return Instance() ? &Instance()->tutorialManager : nullptr; }
  static Realm& Here() { return CurrentWorld()->CurrentRealm(); }
  static WorldInputManager& Input() { return Instance()->inputManager_; }
  static JellyGroupManager& Groups() { return Instance()->groups_; }
  static ObjectCarrier& Things() { return Instance()->carrier_; }
  static const SettingsHub& Settings() { return Instance()->settings; }
  static ObjectLayers& Objects() { return Instance()->objects_; }
  static RandomEyes& Eyes() { return *Instance()->eyes_; }
  static JellyDrawing& Drawing() { return *Instance()->drawing_; }
  // By white, on the way out or to the other side.
  static bool IsCovered() { return Instance() && (Instance()->leaving_ || Instance()->blockSave_); }
  static JCharacterView* ViewOf(int character);  // none when it is on the other side
  static void DrawInGui(CompoundType type, engine::Vector2 middle, float size, float z);

  // --- Where to
  void LeaveGame();  // to all worlds
  struct Passage {
    std::optional<Cell> door;                 // those who stand in it go along
    std::optional<engine::Vector2> position;  // where the view goes
    int character = NONE;                     // who is led from then on
  };
  void SwitchRealm(const Passage& passage);
  void GoThrough(const JellyObject& door) { SwitchRealm({.door = door.GridPosition}); }
  void SaveAll();

  // --- Pictures of the world, without the controls
  engine::Ref<engine::Texture> TakePicture(engine::Vector2 middle, float height, int width, int pixelsHigh);
  engine::Ref<engine::Texture> TakePictureOf(Stamp& stamp, int pixelsACell);

 private:
  GuiToolbar& Toolbar() const { return guiManager.Toolbar(); }
  void OpenWorld();
  void ShowCharacters();
  void SaveData();
  void SaveScreenshot();
  static engine::Ref<engine::Texture> Render(const engine::Rect& view, int width, int height,
                                             const engine::Color& background);
  void OnDoor(JellyObject& door) { GoThrough(door); }
  void OnJellyRemoved(Cell cell) { eyes_->RemoveEyeAtPosition(cell); }
  void OnNewItem(const Item& item) { guiManager.AddInventoryItem(item); }
  void OnNewPatterns();
  void FireParticles(const char* effect, engine::Vector2 cellCorner);
  engine::Vector2 LastDrawDirection() { return guiManager.Pen().LastDrawDirection(); }
  engine::Routine Leave();
  engine::Routine ChangeSides(Passage passage);
  void MoveCharacters(const Passage& passage, Realm& to);

  TouchInputSystem touchInputSystem_;
  CullingManager cullingManager;
  JelliesRenderer jelliesRenderer;
  WorldInputManager inputManager_;
  GUIManager guiManager;
  MeshHub meshes;
  SettingsHub settings;
  TutorialManager tutorialManager;
  RepeatTimeMotor repeatTimeMotor_;
  HardwareButtons hardwareButtons_;
  engine::Ref<engine::SceneObject> m_EyeTemplate;
  std::vector<engine::Ref<engine::SceneObject>> m_CharacterTemplates;  // by their numbers
  engine::Ref<engine::Material> m_ThingMaterial;

  std::unique_ptr<InventoryManager> inventory_;
  std::unique_ptr<World> world_;
  std::optional<RandomEyes> eyes_;
  std::optional<JellyDrawing> drawing_;
  std::array<engine::Ref<JCharacterView>, JCharacterManager::CHARACTER_COUNT> characters_;
  JellyGroupManager groups_;
  ObjectCarrier carrier_;
  ObjectLayers objects_;
  double lastSavedTime_ = 0;
  bool leaving_ = false, blockSave_ = false;
};

}  // namespace Jiggum
