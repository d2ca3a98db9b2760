#pragma once
// The outlines of the B2DBody on the same object.
#include "engine/render/Mesh.h"
#include "toolkit/physics2d/B2DBody.h"

namespace Toolkit {

class B2DShape : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;  // makes the fixtures; who needs them earlier calls this early

  bool Started() const { return started_; }
  void StartFromB2D() { started_ = true; }  // whoever calls it makes the fixtures
  void Recreate();                          // from the fields as they are now
  virtual void SetFilterData(int32_t categories, int32_t mask, int32_t group);

  float density = 1, restitution = 0, friction = 0.2f;
  bool sensor = false;
  int32_t catogoryBits = 1, maskBits = -1, groupIndex = 0;  // of a live shape: SetFilterData

  FixtureRun fixtures;

 protected:
  virtual FixtureRun Create(const ShapeDef& def) = 0;
  engine::Ref<B2DBody> Body() const { return Get<B2DBody>(); }

 private:
  bool started_ = false;
};

class B2DBoxShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float width = 1, height = 1;  // from the centre to the sides, before the object's scale
  engine::Vector3 center;
  float angle = 0;  // radians

 protected:
  FixtureRun Create(const ShapeDef& def) override;
};

class B2DCircleShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float Radius = 0.5f;

 protected:
  FixtureRun Create(const ShapeDef& def) override;
};

class B2DEdgeShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 p0, p1;  // the object's position is added to them, once more than its body has it already

 protected:
  FixtureRun Create(const ShapeDef& def) override;
};

// Convex, with a corner where each marker object lies.
class B2DPolygonShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::vector<engine::Ref<engine::SceneObject>> vertexTransform;
  bool destroyTransform = true;  // the markers go once they are read

 protected:
  FixtureRun Create(const ShapeDef& def) override;

 private:
  std::vector<Vector2> corners_;
};

// One fixture for each triangle of a mesh: the given one, or the one that the object shows.
class B2DMeshShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector3 Scale{1, 1, 1};
  engine::Ref<engine::Mesh> CollisonMesh;
  bool FlipZYData = false;  // the mesh lies in x and z

 protected:
  FixtureRun Create(const ShapeDef& def) override;
};

// As large as what the object shows.
class B2DAABBShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Rect Offset;

 protected:
  FixtureRun Create(const ShapeDef& def) override;
};

// Four walls that hold things inside, between marker objects in two opposite corners.
class B2DEdgeBoxShape : public B2DShape {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::SceneObject> MinPos, MaxPos;

 protected:
  FixtureRun Create(const ShapeDef& def) override;
};

}  // namespace Toolkit
