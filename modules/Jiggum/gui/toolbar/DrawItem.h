/*
 * Turns a finger in the world into grid cells for the pen, on top of the touch handling of
 * ToolItem. A finger carried over from the toolbar presses the pen at the cell where it enters the
 * world and drags it on from there. A finger that starts in the world arrives through OnWorldTouch
 * as the whole gesture instead of a point.
 */
#pragma once
// The pen: paints jellies along a finger's way. Held still on another jelly it takes that one's colour.
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/gui/toolbar/ToolItem.h"
#include "modules/Jiggum/world/Grid.h"

namespace engine {
class SpriteRenderer;
}

namespace Jiggum {

class DrawItem : public ToolItem {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetSelected(bool selected) override;

  // The child's last jelly, wherever it was touched.
  void SetDrawCompoundType(CompoundType type);
  engine::Vector2 LastDrawDirection() const { return lastDrawDirection_; }

 protected:
  void OnWorldTouch(const PanGesture& pan) override;
  void OnCarriedIntoWorld(engine::Vector2 at) override { Press(CellOf(at)); }
  void OnCarried(engine::Vector2 at) override { DragTo(CellOf(at)); }
  // A pointer to the member rather than the effect itself; ToolItem passes it to
  // JelliesAudioHubGame::Play when the button selects or deselects the tool.
  JelliesAudioHubGame::Effect JelliesAudioHubGame::*ButtonSound() const override {
    return &JelliesAudioHubGame::PaintToolButton;
  }

 private:
  void Press(Cell cell);
  void DragTo(Cell cell);
  void Paint(Cell cell);
  void MovePenTo(Cell cell);
  void UpdateDrawing();
  void UpdateResting();
  void PickColor();
  void StopSparkling();
  float SinceDraw() const;

  JellyType DefaultType = JellyType::Red;
  engine::Ref<engine::SceneObject> PenTransform, PenTipTransform;
  std::vector<engine::Ref<engine::SpriteRenderer>> m_Bands;  // each in the colour of one kind
  engine::Color FrameColor;
  float DrawScale = 1.8f;
  engine::Curve PopupCurve, BounceCurve;

  CompoundType drawCompoundType_, jellyTypeAtStartDraw_;
  engine::Vector3 orgPos_;
  Cell previousDrawPosition_, drawPositionTarget_;
  engine::Vector2 drawPosition_, lastDrawDirection_;
  // The -100 values lie far back, so an age counted from them starts out large.
  double drawTime_ = -100, drawStartTime_ = 0, lastChangeTime_ = -100, lastDrawUpdateTime_ = 0;
  float restingTurn_ = 0, restingScale_ = 1;
  bool isDrawing_ = false, mayPickColor_ = false;
  ParticleEffect* magicEffect_ = nullptr;
};

}  // namespace Jiggum
