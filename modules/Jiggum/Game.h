#pragma once
// The jelly world: fingers paint, lift, mix and erase jellies, push the view around, and lead those who live
// there.
#include <memory>
#include <string>
#include <vector>

#include "modules/Jiggum/characters/Stroll.h"
#include "modules/Jiggum/gui/CharacterControl.h"
#include "modules/Jiggum/gui/GuiScrollBall.h"
#include "modules/Jiggum/gui/PictureGrid.h"
#include "modules/Jiggum/inventory/FoundItem.h"
#include "modules/Jiggum/inventory/Inventory.h"
#include "modules/Jiggum/photo/PhotoBooth.h"
#include "modules/Jiggum/sound/MusicManager.h"
#include "modules/Jiggum/tutorial/TutorialHand.h"
#include "modules/Jiggum/tutorial/TutorialManager.h"
#include "modules/Jiggum/view/CharacterView.h"
#include "modules/Jiggum/view/GameCamera.h"
#include "modules/Jiggum/view/HeldJelly.h"
#include "modules/Jiggum/view/JellyEyes.h"
#include "modules/Jiggum/view/ParticleHub.h"
#include "modules/Jiggum/view/ScreenFrame.h"
#include "modules/Jiggum/view/ToolView.h"
#include "modules/Jiggum/view/WorldView.h"
#include "modules/Jiggum/world/ApplicationData.h"
#include "modules/Jiggum/world/PremadeWorld.h"
#include "modules/Jiggum/world/WorldList.h"
#include "toolkit/pictures/PaintedToy.h"
#include "toolkit/pictures/Popup.h"

namespace engine {
class Graphic;
class RectTransform;
}  // namespace engine

namespace Jiggum {

// The sounds of the scene, in its order.
enum Sound : size_t {
  // clang-format off
  kPlace, kGrab, kWakeUp, kDelete, kMerge, kConnect, kPaint, kTool, kMagic, kJump, kLand, kBounce,
  kSuperBounce, kPunch, kSplash, kStick, kPipe, kPipeBump, kStep, kGreet, kSurprise, kCrack, kClick, kFuse,
  kRocket, kBoom, kMunch, kDoor, kShutter, kToot, kGrass, kBelt, kBubble
  // clang-format on
};

// A jelly that can be chosen, and what shows that it is.
struct Choice {
  JellyType type = JellyType::None;
  engine::Ref<engine::SceneObject> mark;
  void Fields(engine::FieldVisitor& f);
};

// Something that first visitors see only when they have come so far.
struct LaterControl {
  engine::Ref<engine::SceneObject> control;
  TutorialState from = TutorialState::Final;
  void Fields(engine::FieldVisitor& f);
};

class Game : public Pictures::PaintedToy {
 public:
  ~Game() override;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnDestroy() override;

  // --- Buttons
  void ChooseJelly(const std::string& type);
  void TogglePen() { SetMode(mode_ == Mode::Draw ? Mode::Normal : Mode::Draw); }
  void ToggleEraser() { SetMode(mode_ == Mode::Delete ? Mode::Normal : Mode::Delete); }
  void ToggleInventory();
  void ToggleZoom() { camera_.SetZoomedOut(!camera_.ZoomedOut()); }
  void ToggleCharacterBar();
  void ChooseCharacter(int id);
  void CloseMode();  // back to the tools
  void GoOutside() { SwitchRealm(nullptr); }
  void LeaveGame();           // to all worlds
  void ShowTitle(bool show);  // over them
  void OpenGift();            // the latest world, and a photo to stamp into it

  // --- For its parts
  Realm& Here() const { return world_->CurrentRealm(); }
  GameCamera& View() { return camera_; }
  using PaintedToy::ItsCamera;
  void Play(Sound sound, float pitch = 1) const { PlaySound(sound, pitch); }
  ApplicationData& Visits() { return *visits_; }
  void AddItems(const AreaData& area);  // to what was found
  void ClearOverlay();                  // what lies over the world isn't part of its pictures
  void BeginPhotos();
  void EndPhotos();

 private:
  enum class Mode { Normal, Draw, Delete, CharacterControl, Photo };
  // What the finger on the screen does.
  enum class Hold { kNothing, kView, kJelly, kTool, kCharacter, kObject, kPlatform, kInventory };

  // --- From world to world (GameWorlds.cpp)
  void ShowWorlds();
  void OnWorldChosen(int index);
  void OnWorldRemoved(int index, bool confirmed);
  void EnterNewWorld();
  void OpenWorld(int64_t id, const engine::Ref<PremadeWorld>& premade = {});
  void SaveScreenshot();
  void Save();
  void ReleaseFarSections();
  void OnBackKey();

  void SetMode(Mode mode);
  void ChooseType(CompoundType type);

  // --- Fingers (Game.cpp)
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  void Tap(Cell cell);
  bool IsSecondTap();
  void TapThing(JellyObject& object, bool platform, bool cancelled);
  void Lift();
  void DropHeld();
  Cell CellAt(engine::Vector2 screen) const { return CellOf(WorldAt(screen)); }

  // --- Tools (GameTools.cpp)
  bool IsOccupied(Cell cell) const;
  bool CanRemove(Cell cell) const;
  void Press(Cell cell);
  void Eat(Cell cell);
  void Walk(Cell to);
  void PickColor();
  void TickTools(float seconds);
  void ShowWhetherItMixes();
  void PushView(engine::Vector2 finger);
  void PaintTool(engine::Mesh& mesh) const;

  // --- Those who live there (GameCharacters.cpp)
  void EnterRealm();
  void SelectCharacter(JCharacterController& character);
  void LeaveCharacterMode();
  void TickCharacters(float seconds);
  void HearSteps(const JCharacterController& who);
  void SteerSelected();
  void OnCharacter(const JCharacterController& who, CharacterEvent event);
  void HearCharacter(const JCharacterController& who, CharacterEvent event) const;
  void SeeCharacter(const JCharacterController& who, CharacterEvent event);
  OrderManager::Result ReturnThing(const SpawnOrder& order);
  void ShowTools();  // those of the mode
  void ShowCornerButton(float delay = 0);

  // --- Things, and the other side (GameObjects.cpp)
  void ChooseItem(const Item& item);
  void PullFromInventory(engine::Vector2 at);
  void Find(const Item& item, engine::Vector2 at);
  void CarryObject(engine::Vector2 at);
  void DropObject(engine::Vector2 at);
  void PlaceObject(std::unique_ptr<JellyObject> object);
  void RemoveTwin(const JellyObject& object);  // on the other side
  void TapObject(JellyObject& object, bool again);
  void OnObject(JellyObject& object, ObjectEvent event);
  void TickMusic(float seconds);
  void SwitchRealm(JellyObject* door, int calledCharacter = NONE);
  void ChangeSides();
  void TickSwitch(float seconds);
  float Curtain() const;  // how white all is on the way
  void ShowSky();
  void PaintObjects();
  void PaintDoorSign(engine::Mesh& mesh, engine::Vector2 foot);
  JellyObject* DoorSignAt(engine::Vector2 point) const;

  // --- For first visitors (GameTutorial.cpp)
  void OnTutorial(TutorialState state);
  void TickTutorial(float seconds);
  bool ShowsHand() const;

  // --- What is seen (GameView.cpp)
  void OnChanged(Cell cell, JellyChange change, const Jelly& jelly);
  void OnLight(Cell cell);
  void OnCrack(Cell cell, float crumbled);
  void MoveSky();
  void PaintFront();
  void ChooseFrame();

  engine::Ref<engine::SceneObject> m_JellyTemplate, m_Sky, m_PenMark, m_EraserMark;
  std::vector<Choice> m_Choices;
  std::vector<LaterControl> m_LaterControls;
  std::vector<engine::Ref<engine::SceneObject>> m_HiddenInPhotos;
  engine::Ref<engine::Graphic> m_PenFace;  // has the colour of the jelly that it draws
  engine::Ref<Pictures::Popup> m_Toolbar, m_Home, m_Close, m_Outside;
  engine::Ref<engine::SceneObject> m_Hud;
  engine::Ref<PictureGrid> m_WorldGrid;
  engine::Ref<engine::SceneObject> m_Title, m_PlayButton, m_Gift;
  engine::Ref<PremadeWorld> m_TutorialWorld, m_GiftWorld;
  std::vector<engine::Ref<PremadeWorld>> m_PremadeWorlds;
  engine::Ref<PhotoBooth> m_PhotoBooth;
  engine::Ref<GuiScrollBall> m_ScrollBall;
  engine::Ref<engine::RectTransform> m_Corner;  // the buttons that make way for the inventory
  engine::Ref<engine::AudioSource> m_Music, m_FadingMusic, m_DanceMusic;
  RealmMusic m_OutsideMusic, m_InsideMusic;
  std::vector<engine::Ref<CharacterControl>> m_Controls;
  std::vector<engine::Ref<Pictures::Popup>> m_ControlPopups, m_CharacterBar;

  std::unique_ptr<ApplicationData> visits_;
  WorldList worlds_{""};
  std::vector<int64_t> worldIds_;  // as they are shown
  std::unique_ptr<World> world_;   // none while all worlds are seen
  GameCamera camera_;
  std::array<CharacterView, JCharacterManager::CHARACTER_COUNT> characterViews_;
  std::array<Stroll, JCharacterManager::CHARACTER_COUNT> strolls_;
  JCharacterController *selected_ = nullptr, *dragged_ = nullptr;
  CharacterActionType selectedContextualAction_ = CharacterActionType::None;
  engine::Vector2 dragOffset_;

  WorldView view_;
  ParticleHub particles_;
  ScreenFrame frame_;
  JellyEyes eyes_;
  engine::Ref<engine::MeshRenderer> front_, people_, things_, behind_, strip_;

  Mode mode_ = Mode::Normal;
  CompoundType type_;
  Hold hold_ = Hold::kNothing;
  Cell walked_;                   // the last step of the pen
  engine::Vector2 start_, last_;  // of the finger on the screen
  double startTime_ = 0, lastTapTime_ = -9, lastStep_ = -9, lastSave_ = 0, lastDelete_ = -9,
         lastSparkle_ = -9, lastBelt_ = -9;
  engine::Vector2 lastTap_;
  Cell pressed_;           // where the tool is
  CompoundType underPen_;  // what it may pick up
  bool hasMoved_ = false, mayPick_ = false, caughtView_ = false, canPush_ = false;
  ToolView tool_;

  Inventory inventory_;
  std::unique_ptr<InventoryManager> found_;
  FoundItem foundItem_;
  std::unique_ptr<JellyObject> carried_;
  engine::Vector2 carriedAt_;
  JellyObject* touched_ = nullptr;
  MusicManager music_;
  bool radioPlays_ = false;

  TutorialManager tutorial_;
  TutorialHand hand_;
  engine::Vector2 arch_;  // above what the hand draws

  float switchTime_ = -1;  // since the way to the other side began
  bool switchDone_ = false, throughDoor_ = false;
  Cell door_;
  int calledCharacter_ = NONE;

  HeldJelly held_;
};

}  // namespace Jiggum
