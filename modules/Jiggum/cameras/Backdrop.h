#pragma once
// What lies behind the world. The camera puts each in its place once it stands. What ground hides isn't drawn.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Jiggum {

class Backdrop : public engine::Component {
 public:
  virtual void Fit(const engine::Rect& view, float zoom) = 0;
};

// Sun, clouds and hills: the farther away, the more they go along with the view.
class FarAway : public Backdrop {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_GoesAlong", m_GoesAlong), f("m_Offset", m_Offset), f("m_Period", m_Period);
    f("m_StandsOnGround", m_StandsOnGround);
  }
  void Fit(const engine::Rect& view, float zoom) override;

 private:
  void CutAt(float height);           // in its own units
  engine::Vector2 m_GoesAlong{1, 1};  // 0 stands still in the world, 1 stays in its place on the screen
  engine::Vector2 m_Offset;
  float m_Period = 0;             // so wide is what repeats; 0 for one of a kind
  bool m_StandsOnGround = false;  // it ends there
  engine::Ref<engine::Sprite> whole_;
  float cut_ = -1;  // pixels
};

// Fills what is hollow. Its material paints by the place in the world.
class BackWall : public Backdrop {
 public:
  void Fit(const engine::Rect& view, float zoom) override;
  void Fields(engine::FieldVisitor& f) override { f("m_Top", m_Top); }

 private:
  float m_Top = 1000;  // it reaches up to this height
  std::vector<engine::Rect> blocks_;
};

}  // namespace Jiggum
