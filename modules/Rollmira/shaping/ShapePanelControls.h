/*
 * Gives touchable controls a common base and builds a button and a lever on it. The base answers
 * whether a touch is wanted and has handlers for its start, its moves and its end, which do
 * nothing unless overridden. The button and the lever turn these into actions or values for the
 * shaper tool, and animate themselves in Tick.
 */
#pragma once
// Buttons and levers. The shape machine's panel has them, the roll mat a button, the stove a lever that
// turns.
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/shaping/ShapeProperty.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class ShaperTool;

// What gets its fingers from the shape machine's tool.
class ShapeToolGUI : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  // Subclasses with fields of their own call this one too, or touchCollider is left out and no
  // touch is taken.
  void Fields(engine::FieldVisitor& f) override { f("touchCollider", touchCollider); }
  virtual bool IsInterestedInTouch(const STTouch& touch) const;
  virtual void OnTouchStart(STTouch&) {}
  virtual void OnTouchUpdate(STTouch&) {}
  virtual void OnTouchEnd(STTouch&) {}
  virtual bool IsUsing() const { return static_cast<bool>(touch); }
  virtual void ShowHint() {}  // invites a child who doesn't know what to do
  virtual void OnStationStart() {}
  virtual void OnStationEnd() {}
  // The finger that holds the control, if there is one; the lever then keeps its own level instead
  // of reading the tool's.
  engine::Ref<STTouch> touch;

 protected:
  static engine::Ref<ShaperTool> GetShaperTool();
  engine::Ref<engine::Collider3D> touchCollider;
};

class ShapePanelControlButton : public ShapeToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 protected:
  ShapeProperty shapeProperty = ShapeProperty::None;
  bool isRollToolRiceButton = false;  // it only moves
  // From 0 at rest to duration_ when pressed in.
  float AnimationTime() const { return time_; }

 private:
  void PerformAction(Toolkit::STTouchState state) const;
  engine::Ref<engine::SceneObject> animationPivot;
  engine::Curve animationCurve, offsetCurve, scaleCurve;
  engine::Vector3 startPosition_, startScale_;
  engine::Quaternion startRotation_;
  float time_ = 0, target_ = 0, duration_ = 0;
  // Set by a release, cleared once the press has played to its end.
  bool isReleaseTouchPending_ = false;
};

class ShapePanelControlLever : public ShapeToolGUI {
 public:
  enum class PanelControlType { None, Translation, Rotation, Scale };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  // Reads the level from where the value is kept, in Setup and in each Tick; SetLevel writes it
  // there. A subclass with its value elsewhere has to override both, or the lever goes back once
  // the finger is gone.
  virtual void UpdateLevel();
  virtual void SetLevel(float level);
  float Level() const { return level_; }

 protected:
  bool performAction_ = false;  // it sends what it does, not where it is
  float level_ = 0.5f;

 private:
  // Any axis but 0 counts as vertical.
  float ValueOnAxis(engine::Vector2 value) const { return motionAxis == 0 ? value.x : value.y; }
  void ShowLevel(float value);
  ShapeProperty shapeProperty = ShapeProperty::None;
  PanelControlType controlType = PanelControlType::Translation;
  int stepCount = 4, motionAxis = 1;
  // The first two are the pivot's offsets at level 0 and 1, in degrees for a rotation.
  float minPosition = -0.25f, maxPosition = 0.25f, sensibility = 0.01f;
  engine::Curve touchRemapCurve, grabStartCurve, releaseStartCurve;
  engine::Ref<engine::SceneObject> leverPivot;
  engine::Ref<engine::Renderer> indicatorRenderer;  // shows the value, by its _UVCutout
  engine::Curve indicatorRemapCurve = engine::Curve::Linear(0, 1), indicatorRotationBasedOnValue;
  engine::Vector3 home_;
  engine::Quaternion homeRotation_, indicatorRotation_;
  // The spring's place and speed, then the last push of the grab and the time from which it fades.
  float lerpedLevel_ = 0.5f, speed_ = 0, startValue_ = 0, releaseTime_ = 0;
};

}  // namespace Rollmira
