#pragma once
// The kinds of 2D colliders.
#include "engine/physics2d/Collider2D.h"
#include "engine/physics2d/Outline.h"

namespace engine {

class BoxCollider2D : public Collider2D {
 public:
  void Fields(FieldVisitor& f) override;
  void AddShapes(Shapes2D& shapes) const override;
  Vector2 Size() const { return m_Size; }
  void SetSize(Vector2 size) {
    m_Size = size;
    Changed();
  }

 private:
  Vector2 m_Size{1, 1};
};

class CircleCollider2D : public Collider2D {
 public:
  void Fields(FieldVisitor& f) override;
  void AddShapes(Shapes2D& shapes) const override;
  float Radius() const { return m_Radius; }
  void SetRadius(float radius) {
    m_Radius = radius;
    Changed();
  }

 private:
  float m_Radius = 0.5f;
};

class CapsuleCollider2D : public Collider2D {
 public:
  enum class Direction { kVertical = 0, kHorizontal = 1 };
  void Fields(FieldVisitor& f) override;
  void AddShapes(Shapes2D& shapes) const override;
  Vector2 Size() const { return m_Size; }  // over all, round ends included
  void SetSize(Vector2 size) {
    m_Size = size;
    Changed();
  }
  Direction GetDirection() const { return m_Direction; }
  void SetDirection(Direction direction) {
    m_Direction = direction;
    Changed();
  }

 private:
  Vector2 m_Size{1, 2};
  Direction m_Direction = Direction::kVertical;
};

// One or more filled outlines, each of which may be concave. They may overlap: each counts in full.
class PolygonCollider2D : public Collider2D {
 public:
  void Fields(FieldVisitor& f) override;
  void AddShapes(Shapes2D& shapes) const override;
  int PathCount() const { return static_cast<int>(m_Paths.size()); }
  void SetPathCount(int count);  // new ones are empty
  const Outline& Path(int index) const { return m_Paths.at(index).points; }
  void SetPath(int index, Outline points);
  const Outline& Points() const { return Path(0); }
  void SetPoints(Outline points) { SetPath(0, std::move(points)); }

 private:
  struct PathRecord {
    Outline points;
    void Fields(FieldVisitor& f);
  };
  std::vector<PathRecord> m_Paths{{{{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}}}};
};

// An open line: holds from both sides and has no inside.
class EdgeCollider2D : public Collider2D {
 public:
  void Fields(FieldVisitor& f) override;
  void AddShapes(Shapes2D& shapes) const override;
  const Outline& Points() const { return m_Points; }
  void SetPoints(Outline points) {
    m_Points = std::move(points);
    Changed();
  }

 private:
  Outline m_Points{{-0.5f, 0}, {0.5f, 0}};
};

// Stands for all colliders on its object and below that are marked as used by a composite: they touch and are
// found as this one.
class CompositeCollider2D : public Collider2D {
 public:
  enum class Generation { kAutomatic = 0, kManual = 1 };
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void AddShapes(Shapes2D& shapes) const override;
  void SetGeneration(Generation generation) { m_Generation = generation; }
  void Generate() { Changed(); }  // takes the parts as they are now

  void PartChanged() {
    if (m_Generation == Generation::kAutomatic) Changed();
  }

 private:
  void ChangeParts();
  Generation m_Generation = Generation::kAutomatic;
};

}  // namespace engine
