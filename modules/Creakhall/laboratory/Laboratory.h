#pragma once
// The laboratory: what lies on the table goes into the flask, the mix into a balloon, and the balloon at the
// monster.
#include <vector>

#include "modules/Creakhall/house/Room.h"
#include "modules/Creakhall/laboratory/LabMonster.h"
#include "toolkit/pictures/PaintedToy.h"

namespace Creakhall {

class LabTable : public Pictures::PaintedToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void DeleteLiquid();
  void Load(const LabMix& lastAppliedMix, const LabMix& flaskMix, const std::vector<LabMix>& balloons);
  const LabMix& LastAppliedMix() const { return monster_.LastAppliedMix(); }
  const LabMix& FlaskMix() const { return flask_; }
  std::vector<LabMix> BalloonMixes() const;  // that wait to be thrown

 private:
  enum Sound : size_t { kTake, kDrop, kFizz, kFill, kThrow, kSplash, kGrow, kPoke, kAway };
  enum class BalloonState { None, Filling, Idle, Held, Flying };
  struct Item {
    LabFluidComponentType type;
    engine::Vector2 home, at;
    bool held = false;
  };
  struct Drop {
    engine::Vector2 at, speed;
    engine::Color color;
    float age = 0, life = 0.8f, size = 0.1f;
  };
  static engine::Color ColorOf(LabFluidComponentType type);
  engine::Color LiquidColor(const LabMix& mix) const;
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  void MixItem(Item& item);
  void ThrowBalloon(engine::Vector2 speed);
  void MoveBalloon(float seconds);
  void Burst();
  void CountDeeds();
  void Splash(engine::Vector2 at, const engine::Color& color, int count, float speed);
  void Paint();
  void PaintFlask(Pictures::FlatPainter& painter) const;
  void PaintItem(Pictures::FlatPainter& painter, LabFluidComponentType type, engine::Vector2 at,
                 float size) const;

  engine::Ref<engine::MeshRenderer> m_Back, m_Front;

  LabMonster monster_;
  LabMix flask_, balloonMix_;
  std::vector<Item> items_;
  std::vector<Drop> drops_;
  BalloonState balloon_ = BalloonState::None;
  engine::Vector2 balloonAt_, balloonSpeed_, finger_, fingerSpeed_, pressedAt_;
  float balloonTime_ = 0, shake_ = 0, time_ = 0;
};

class Laboratory : public Room {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LoadData() override;
  void UpdateSaveData() override;

 private:
  engine::Ref<LabTable> table;
};

}  // namespace Creakhall
