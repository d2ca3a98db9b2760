#pragma once
// Small things that scenes put on their objects.
#include "engine/core/Fields.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "toolkit/effects/ShadowManager.h"

namespace Critterdoc {

// One colour after the other.
class ChangeColorOfMat : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void StartDisco() { StartRoutine(AlternateColors(), "AlternateColors"); }
  void StopDisco() { StopRoutine("AlternateColors"); }

 private:
  engine::Routine AlternateColors();
  std::vector<engine::Color> MyColors;
  float interval = 0.5f;
  engine::Ref<engine::Renderer> RendererWithMat;
};

// The hands of a clock that lies flat and shows the time of day.
class ClockBehaviour : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("hours", hours), f("minutes", minutes); }
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> hours, minutes;
};

// As large as pictures are that know their size in pixels.
class MakePixelPerfectStandalone : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

 private:
  float baseOrthoSize = 5, baseTargetScreenHeight = 1136, customScale = 1;
};

// What this screen doesn't show isn't there.
class RemoveIfNotVisible : public engine::Component {
 public:
  void OnStart() override;
};

// At the height and depth of the camera.
class SetDHPos2Cam : public engine::Component {
 public:
  void OnStart() override;
};

// Plays everything below it.
class LoaderAnim : public engine::Component {
 public:
  void OnStart() override;

 private:
  std::vector<engine::Ref<SpriteAnimsHelper>> LoaderAnims;
};

// Something that moves shapes a figure: so much of a blend shape for so many units of its way.
class ShapeByPlace : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;  // before anything moves it
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SkinnedMeshRenderer> skin;
  std::string shapeX, shapeY;
  float perUnit = 100, atRest = 0;
  engine::Vector3 home_;
};

// A soft shadow on the table or the tray below, smaller the higher this is held.
class ShadowBelow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("size", size), f("height", height), f("lift", lift), f("reach", reach);
  }
  void OnLateFrame() override;

 private:
  engine::Vector3 size{1, 1, 1};
  float height = -3.76f;  // of the tray
  float lift = 0;         // its middle is so far above what it lies on
  float reach = 2.5f;     // the shadow fades on the way there
  Toolkit::OwnShadow shadow_;
};

}  // namespace Critterdoc
