#pragma once
// A soft dark patch on whatever lies below a thing, smaller and fainter the higher it is.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Periodo {

using engine::Ref;
using engine::Vector3;

// A surface can say how far shadows sink into it.
class ShadowDepth : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Depth", Depth); }
  float Depth = 1;
};

class DropShadow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  void Cast(const Vector3& from, float width, float smallest);

 private:
  float MaxDistance = 12, ZOffset = 0, shadowDepth = 0.2f;
  engine::Color ShadowColor{0.1f, 0.07f, 0.22f, 0.45f};
  uint32_t CollideLayers = ~0u;
  bool InvertY = false;  // on what lies above
};

class BlobShadow : public DropShadow {
 public:
  void OnLateFrame() override;
};

// Of a toy or a small blob; goes with it.
class ToyShadow : public DropShadow {
 public:
  void OnLateFrame() override;
  Ref<engine::SceneObject> Toy;
};
class ToyShadowHandler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ShadowTemplate", ShadowTemplate); }
  void OnStart() override;
  void OnDestroy() override;

 private:
  Ref<engine::SceneObject> ShadowTemplate;
  Ref<ToyShadow> shadow_;
};

// On the surface of a liquid: a blob that floats bobs on its waves.
class BlobWaterLimit : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("_WaveLength", _WaveLength); }
  void OnCreate() override { RootPos = Owner().Position(); }
  void OnFrame() override;
  Vector3 RootPos;
  float progress = 0, waveHeight = 0;

 private:
  float _WaveLength = 1;
};

}  // namespace Periodo
