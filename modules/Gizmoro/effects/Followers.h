#pragma once
// What lies on the ground with a machine.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace Gizmoro {

// Under the machine that is driven: a ring in its colour, and an arrow to where it looks.
class SelectionCircle : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> rootbone;
  engine::Ref<engine::Renderer> ring, arrow;
  engine::Color charactercolor{1, 1, 1, 1};
  float verticalOffset = 0;
};

// A soft patch on the highest block below its parent, or on the ground: smaller the higher the parent is.
class BlobShadow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Above", m_Above); }
  void OnStart() override { size_ = Owner().LocalScale(); }
  void OnLateFrame() override;

 private:
  float m_Above = 0;  // how far the parent is above what casts the shadow
  engine::Vector3 size_{1, 1, 1};
};

// A shadow that leaves its machine's branch of the scene and stays above it, turned as one of its parts. Below
// it hangs the patch that is seen.
class CharacterShadowFollow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("followTransform", followTransform), f("rotationTransform", rotationTransform);
  }
  void OnStart() override;
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> followTransform, rotationTransform;
};

// One under each foot.
class SpiderLegShadows : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("shadows", shadows), f("legs", legs); }
  void OnLateFrame() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> shadows, legs;
};

// Marks where a block goes, or comes from.
class StretchManIndicator : public engine::Component {
 public:
  // To be called in every frame: it comes within half a second and goes within a quarter.
  void show(bool shouldShow);

 private:
  float alpha_ = 0;
};

}  // namespace Gizmoro
