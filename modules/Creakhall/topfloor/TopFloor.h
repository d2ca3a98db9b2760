#pragma once
// The attic: a round table under the sky, two travellers who are hungry, and three puzzles that end in a
// meal. The room knows everybody in it, and they find each other through it:
// TopFloor::Here().plateManager->...
#include "engine/animation/Gradient.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Creakhall {

class TopFloorCube;
class TopFloorEndOfSequenceManager;
class TopFloorEnterRoomRitual;
class TopFloorFoodManager;
class TopFloorFruitPot;
class TopFloorFruitPotObjectManager;
class TopFloorGlassManager;
class TopFloorMagicObjectSelector;
class TopFloorMonsterManager;
class TopFloorMusicSequencer;
class TopFloorOrbitManager;
class TopFloorPlateManager;
class TopFloorTeaMachine;

// Which puzzles were ever solved. It reaches the file when the house saves.
struct TopFloorSaveDataController {
  static bool IsObjectCompleted(MagicObjectType type);
  static void SetObjectCompleted(MagicObjectType type);
};

// The hole in the wall behind the table. Each puzzle gives it a shape, and for the meal it opens until no
// wall is left.
class TopFloorWindow : public Toolkit::MasterBehaviour {
 public:
  enum class WindowType { None, SquareSmall, Large, Small, Closed, Square, SquareLargeLong, SquareLarge };
  static constexpr int kTypes = 8;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetOpenCloseWindowType(WindowType openWindow, WindowType closeWindow);
  void OpenWindow();
  void CloseWindow();

 private:
  static constexpr float kIdle = -1;
  void StartShape();
  void Fade(float& clock, const engine::Curve& curve, WindowType type, float seconds);
  bool Stretch(float& clock, const engine::Curve& curve);  // true when it is over
  void DrawShape();
  void ShowHalo();

  engine::Ref<engine::MeshRenderer> wall, frame;
  engine::Ref<engine::SpriteRenderer> haloRenderer;
  engine::Curve fadeInCurve = engine::Curve::Ease(0, 1, 1.2f), fadeOutCurve = engine::Curve::Ease(1, 0, 1.2f);
  engine::Curve openWindowScaleCurve{"0:0 0.4:-0.12 2.2:2.5"}, closeWindowScaleCurve{"0:2.5 1.6:-0.06 2:0"};
  WindowType windowType = WindowType::None;  // as wished
  float windowOpenFromCloseDelay = 0.6f;

  WindowType currentWindow_ = WindowType::None, prevWindow_ = WindowType::None,
             closeWindowType_ = WindowType::Small;
  float fadeInDelay_ = kIdle, fadeInTime_ = kIdle, fadeOutTime_ = kIdle, openTime_ = kIdle,
        closeTime_ = kIdle;
  float weights_[kTypes] = {};
  bool redraw_ = true;
  engine::Vector3 initScale_;
  float haloTop_ = 1;
};

// The sky by the time of a day that the puzzles move on.
class TopFloorBackgroundColor : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  engine::Color HaloColor() const { return Colors().skyBottom(timeOfTheDay); }
  int currentColorSet = 0;
  float timeOfTheDay = 0;  // 0..1

 private:
  struct ColorSet {
    std::string setName;
    engine::Gradient skyTop, skyBottom, nebulae, stars;
    void Fields(engine::FieldVisitor& f) {
      f("setName", setName), f("skyTop", skyTop), f("skyBottom", skyBottom), f("nebulae", nebulae);
      f("stars", stars);
    }
  };
  const ColorSet& Colors() const { return colorSets.at(static_cast<size_t>(currentColorSet)); }
  engine::Ref<engine::Material> background, nebulae, stars;
  std::vector<ColorSet> colorSets;
};

// Shared effects. What is called a template is copied by who uses it.
class TopFloorParticlesHub : public engine::Component {
 public:
  using Particles = engine::Ref<engine::ParticleSystem>;
  struct FruitPotParticles {
    Particles rainParticles, planetTrailParticlesTemplate, cloudPuffParticles, flowerMagicParticles,
        energizeFlowerParticlesTemplate, growLevelSmallParticles, growLevelBigParticles, eatingParticles,
        selectorChangeshapeParticles;
    void Fields(engine::FieldVisitor& f);
  };
  struct CubeParticles {
    Particles confettiBurst, cubeKnockBeatParticles, cubeKnockParticles, eatingParticles,
        selectorChangeshapeParticles;
    void Fields(engine::FieldVisitor& f);
  };
  struct TeaMachineParticles {
    Particles waterStreamParticles, waterFillParticles, pumpingPressureParticles, pumpingTopParticles,
        pumpingBottomParticles, teaMachineLockedEyeIntoPlaceParticles, teaGlassParticlesTemplate,
        eatingParticles, selectorChangeshapeParticles;
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override;
  const Particles& GetSelectorChangeShapeParticles(MagicObjectType type) const;
  const Particles& GetEatingParticles(MagicObjectType type) const;
  static void PlayAt(const Particles& particles, const engine::Vector3& place);

  Particles eatingParticlesTemplate, patternAppearParticlesTemplate;
  FruitPotParticles fruitPotParticles;
  CubeParticles cubeParticles;
  TeaMachineParticles teaMachineParticles;
};

class TopFloor : public Room {
 public:
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  static TopFloor& Here() { return *Game::RoomAs<TopFloor>(); }
  static engine::SceneObject& Table() { return *Here().tableTransform; }
  static float ShadowPlane() { return Table().Position().y + 0.02f; }

  Object tableTransform, sceneTransform;  // sceneTransform: the walls, and all on them
  engine::Ref<TopFloorPlateManager> plateManager;
  engine::Ref<TopFloorFoodManager> fruitManager, cubeFoodManager;
  engine::Ref<TopFloorOrbitManager> orbitManager;
  engine::Ref<TopFloorFruitPotObjectManager> fruitPotObjectManager;
  engine::Ref<TopFloorBackgroundColor> backgroundColor;
  engine::Ref<TopFloorWindow> window;
  engine::Ref<TopFloorEnterRoomRitual> enterRoomRitual;
  engine::Ref<TopFloorMagicObjectSelector> magicObjectSelector;
  engine::Ref<TopFloorEndOfSequenceManager> endOfSequenceManager;
  engine::Ref<TopFloorFruitPot> fruitPot;
  engine::Ref<TopFloorTeaMachine> teaMachine;
  engine::Ref<TopFloorCube> cube;
  engine::Ref<TopFloorGlassManager> glassManager;
  engine::Ref<TopFloorMonsterManager> travellersManager;
  engine::Ref<TopFloorParticlesHub> particlesHub;
  engine::Ref<TopFloorMusicSequencer> musicSequencer;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<engine::Collider3D> uiButton;  // ends the step that runs; for developers, else switched off
};

// Where the finger is in the plane of everything that has this z.
inline engine::Vector3 TouchAtZ(const Toolkit::STTouch& touch, float z) {
  return touch.ScreenPositionAtDepthOnPlane(z);
}

}  // namespace Creakhall
