#pragma once
// Small creatures that dance to the song. Each kind belongs to a part of the monster: singers look out of the
// cave's holes while its left eye is held, ghosts come when its right eye is pulled, and two rows of dancers
// when its ears are.
#include <memory>

#include "engine/render/Renderer.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Creakhall {

// How a kind moves: the farther its part is pulled, the more.
struct SpriteMusic {
  float headbob = 0, inflate = 0, alpha = 0, beat = 0, pitch = 1;
};

class TouchSprite {
 public:
  using Vector2 = engine::Vector2;
  using Color = engine::Color;
  virtual ~TouchSprite() = default;
  virtual void FrameUpdate(const SpriteMusic& music, float seconds) = 0;
  virtual void Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const = 0;
  virtual void TouchStart(Toolkit::STTouch& touch) { touchRef = &touch; }
  virtual void TouchEnd() { touchRef = nullptr; }
  bool Contains(Vector2 point) const { return Distance(point, at) < 0.75f; }
  Vector2 at;
  engine::Ref<Toolkit::STTouch> touchRef;
};

// Lives in a hole. Tapped while it is out, it ducks; held, it sings, in the hole as well.
class TouchSpriteCave : public TouchSprite {
 public:
  enum class CaveSpriteState { None, Appearing, Idling, Disappearing };
  TouchSpriteCave(Vector2 hole, int variation);
  void FrameUpdate(const SpriteMusic& music, float seconds) override;
  void Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const override;
  void TouchEnd() override;
  void Appear();
  void Disappear();
  CaveSpriteState State() const { return _spriteState; }

 private:
  void Renew();
  int currentBodyVariationIndex;
  CaveSpriteState _spriteState = CaveSpriteState::None;
  float out_ = 0, time_ = 0, _appearTotalTime = 1, _disappearTotalTime = 1, heldFor_ = 0;
  AudioManager::Source voice_;
};

class TouchSpriteGhost : public TouchSprite {
 public:
  explicit TouchSpriteGhost(float splineOffsetTime) : way_(splineOffsetTime) {}
  void FrameUpdate(const SpriteMusic& music, float seconds) override;
  void Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const override;

 private:
  float way_, fly_ = 0, speed_ = 0;
};

class TouchSpriteForegroundSquare : public TouchSprite {
 public:
  TouchSpriteForegroundSquare(float splineOffsetTime, bool odd) : way_(splineOffsetTime), odd_(odd) {}
  void FrameUpdate(const SpriteMusic& music, float seconds) override;
  void Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const override;

 private:
  float way_, speed_ = 0;
  bool odd_;
};

class BasementSpriteManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void LateTick() override;
  void AddActiveTouch(Toolkit::STTouch& touch);  // marks it as used when it hits somebody

 private:
  // One kind, and the music that it hears.
  struct Kind {
    std::vector<std::unique_ptr<TouchSprite>> sprites;
    SpriteMusic music;
  };
  void Listen(Kind& kind, float pull, float seconds);
  void CheckGhostRainbow();
  void ReleaseTouches();
  void AppearCaveSingers(bool appear);
  void Paint(engine::MeshRenderer& canvas, std::initializer_list<const Kind*> kinds) const;

  engine::Ref<engine::MeshRenderer> back, front;
  std::vector<engine::Vector2> caveHoles;
  int ghostCount = 5, foregroundSquareCount = 8;
  Kind singers_, ghosts_, dancers_, oddDancers_;
  bool _hasDraggedBothEyes = false, _hasDraggedBothEars = false;
};

}  // namespace Creakhall
