#pragma once
// Small creatures that dance to the song. Each kind belongs to a part of the monster: singers look out of the
// cave's holes while one eye is held, ghosts come when the other one is pulled, and two rows of dancers when
// its ears are.
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Material.h"
#include "modules/Creakhall/basement/Instruments.h"

namespace Creakhall {

class BasementSpriteManager;

class TouchSprite : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  virtual void Initialize(BasementSpriteManager& manager);
  virtual void FrameUpdate(float seconds) = 0;
  virtual void TouchStart(Toolkit::STTouch& touch);
  virtual void TouchEnd() { touchRef = nullptr; }
  bool IsHitBy(const Toolkit::STTouch& touch) const;
  engine::Ref<Toolkit::STTouch> touchRef;

 protected:
  BasementSpriteManager* spriteManager = nullptr;
  Object spriteBodyRef;
  Vector3 spriteBodyInitLocalPos, spriteBodyInitLocalScale;
  engine::Quaternion spriteBodyInitLocalRot;
  double timeOnTouchStart = 0;

 private:
  engine::Ref<engine::Collider3D> spriteColliderRef;
};

// Lives in a hole. Tapped while it is out, it ducks; held, it sings, in the hole as well.
class TouchSpriteCave : public TouchSprite {
 public:
  enum class CaveSpriteState { None, Appearing, Idling, Disappearing };
  void Initialize(BasementSpriteManager& manager) override;
  void FrameUpdate(float seconds) override;
  void TouchEnd() override;
  void Appear();
  void Disappear();

  Vector3 hiddenPosition;  // of its body
  int currentBodyVariationIndex = -1;

 private:
  void Renew();
  void Show(float out, float position) const;
  void Sing();
  CaveSpriteState spriteState_ = CaveSpriteState::None;
  engine::Curve appearCurve_, disappearCurve_, appearScaleCurve_, appearRotationCurve_;
  float time_ = 0, appearTotalTime_ = 1, disappearTotalTime_ = 1;
  AudioManager::Source voice_;
};

class TouchSpriteGhost : public TouchSprite {
 public:
  void Initialize(BasementSpriteManager& manager) override;
  void FrameUpdate(float seconds) override;
  float flyStartTime = 0, splineOffsetTime = 0;

 private:
  engine::Curve flyCurve_;
  float flyT_ = 0;
};

class TouchSpriteForegroundSquare : public TouchSprite {
 public:
  void FrameUpdate(float seconds) override;
  float splineOffsetTime = 0, zOffset = 0;

 private:
  float sineMoveTime_ = 0, smoothSineMove_ = 0;
};

// Where a singer lives.
class CaveHole : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 visibleTargetPosition, hiddenTargetPosition{0, -2, 0};
  int startVariationIndex = 0;
};

// The base of what a BasementSpriteManager is made of.
template <class T>
class CreatureSpriteSubComponent : public Toolkit::SubComponent {
 public:
  void Init() override { spriteManager = trans->Get<T>(); }
  engine::Ref<T> spriteManager;
};

// Lets each kind hear how far its part is pulled.
class SpriteMusicController : public CreatureSpriteSubComponent<BasementSpriteManager> {
 public:
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  float GetCurrentPitch() const { return currentPitch_; }
  float DancersMove(float time) const { return foregroundDancerSineMoveCurve(time); }

 private:
  // One kind of creature.
  struct Kind {
    void Fields(engine::FieldVisitor& f);
    void Hear(float beat, float seconds);
    float Pulled() const { return instrument->GetRepositionOverMaxClamp(); }
    engine::Ref<engine::Material> material;
    engine::Ref<InteractionInstrumentDrag> instrument;
    Curve headbobCurve{"0:0 1:0.25"}, inflateCurve{"0:0.01 1:0.07"}, nodingCurve{"0:0.05 1:0.25"};
    bool fades = true;

   private:
    float alpha_ = 0;
  };
  void OnBeat();
  void CheckGhostRainbow();
  Kind caveElves, ghosts, foregroundDancers, foregroundDancers02;
  float beatCorrectionMultiplier = 0.8f;
  Curve foregroundDancerSplineTimeCurve{"0:0.01 1:0.14"}, ghostSplineTimeCurve{"0:0.02 1:0.16"},
      foregroundDancerSineMoveCurve{"0:0 0.25:0.4 0.5:0 0.75:0.4 1:0"};
  engine::Ref<AutoIncrementSplineTime> foregroundDancerSplineTime, ghostSplineTime;
  int currentBeat_ = 0;
  float beatProgression_ = 0, currentPitch_ = 1, smoothForegroundDancerSplineSpeed_ = 0;
  bool hasDraggedBothEyes_ = false, hasDraggedBothEars_ = false;
};

class SpriteTouchController : public CreatureSpriteSubComponent<BasementSpriteManager> {
 public:
  void AddActiveTouch(Toolkit::STTouch& touch);  // marks it as used when it hits somebody
  void Tick() override;

 private:
  std::vector<engine::Ref<Toolkit::STTouch>> activeTouches_;
};

class BasementSpriteManager : public Toolkit::MasterBehaviour {
 public:
  using Curve = engine::Curve;
  // Handed out in turn.
  struct CurvePool {
    void Fields(engine::FieldVisitor& f) { f("curves", curves); }
    const Curve& Next() { return curves[next_++ % curves.size()]; }
    std::vector<Curve> curves;

   private:
    size_t next_ = 0;
  };
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void AddActiveTouch(Toolkit::STTouch& touch) { spriteTouchController.AddActiveTouch(touch); }
  void AppearCaveSingers(bool appear);

  std::vector<engine::Ref<TouchSprite>> touchSprites;  // singers first, then ghosts, then dancers
  SpriteTouchController spriteTouchController;
  SpriteMusicController spriteMusicController;
  CurvePool ghostFlyAnimationCurves, caveSingerAppearAnimationCurves, caveSingerDisappearAnimationCurves,
      caveSingerAppearScaleAnimationCurves, caveSingerAppearRotationAnimationCurves;
  engine::Vector2 caveSingersAppearTime{0.35f, 0.8f}, caveSingersDisappearTime{0.25f, 0.5f};
  engine::Ref<AutoIncrementSplineTime> ghostSpawnSpline, foregroundSquaresSpawnSpline;

 private:
  using Object = engine::Ref<engine::SceneObject>;
  template <class T>
  engine::Ref<T> Add(const Object& model, engine::SceneObject& parent);
  Object caveHoleSingerTemplate, ghostTemplate, foregroundSquareTemplate, foregroundSquareTemplate02;
  std::vector<engine::Ref<CaveHole>> caveHoles;
  std::vector<engine::Ref<TouchSpriteCave>> singers_;
  int ghostCount = 4, foregroundSquareCount = 8;
  float ghostSplineTimeOffset = 0.2f;
};

}  // namespace Creakhall
