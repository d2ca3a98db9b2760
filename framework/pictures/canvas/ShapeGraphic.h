/*
 * Graphics that fill their rectangle with a shape, and mesh modifiers that lay a ring over one. A
 * shape says how its fill and its ring are made through AddFill and AddOutline, and its setters go
 * through Change, which marks the geometry dirty. An outline is a component of its own: it holds
 * colour, size and type, and Fits tells whether the graphic it found is of the shape it was made
 * for.
 */
#pragma once
// Filled shapes in a rectangle, and rings around them.
#include "engine/ui/Graphic.h"
#include "framework/pictures/canvas/GraphicUtil.h"

namespace MirelUI {

class ShapeGraphic : public engine::Graphic {
 public:
  void Fields(engine::FieldVisitor& f) override;
  FillType Type() const { return m_Type; }
  void SetType(FillType type) { Change(m_Type, type); }

  // Public, while AddFill is protected, because a ShapeOutline is no ShapeGraphic and couldn't
  // call it otherwise.
  virtual void AddOutline(GraphicUtil::Vertices& verts, const engine::Color& color, int size,
                          OutlineType type) const = 0;

 protected:
  virtual void AddFill(GraphicUtil::Vertices& verts, const engine::Rect& rect) const = 0;
  void FillMesh(engine::UiMesh& mesh) override;
  // Setting the value a field already has costs no new mesh. Both arguments share T, so the
  // setters take exactly the field's type.
  template <class T>
  void Change(T& field, T value) {
    if (field == value) return;
    field = value;
    MarkGeometryDirty();
  }
  FillType m_Type = FillType::None;
};

class EllipseGraphic : public ShapeGraphic {
 public:
  void AddOutline(GraphicUtil::Vertices& verts, const engine::Color& color, int size,
                  OutlineType type) const override;

 protected:
  void AddFill(GraphicUtil::Vertices& verts, const engine::Rect& rect) const override;
};

class CapsuleGraphic : public ShapeGraphic {
 public:
  void AddOutline(GraphicUtil::Vertices& verts, const engine::Color& color, int size,
                  OutlineType type) const override;

 protected:
  void AddFill(GraphicUtil::Vertices& verts, const engine::Rect& rect) const override;
};

// With round corners.
class RectangleGraphic : public ShapeGraphic {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float Radius() const { return m_Radius; }
  void SetRadius(float radius) { Change(m_Radius, radius); }
  void AddOutline(GraphicUtil::Vertices& verts, const engine::Color& color, int size,
                  OutlineType type) const override;

 protected:
  void AddFill(GraphicUtil::Vertices& verts, const engine::Rect& rect) const override;

 private:
  float DrawnRadius(const engine::Rect& rect) const;
  float m_Radius = 0;
};

// Draws a ring over the shape on the same object.
class ShapeOutline : public engine::UiComponent, public engine::IMeshModifier {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Color& GetColor() const { return m_Color; }
  void SetColor(const engine::Color& color);
  int Size() const { return m_Size; }
  void SetSize(int size);
  OutlineType Type() const { return m_Type; }
  void SetType(OutlineType type);
  engine::Ref<engine::Graphic> Graphic();
  void ModifyMesh(engine::UiMesh& mesh) override;

 protected:
  virtual bool Fits(const engine::Graphic& graphic) const = 0;

 private:
  void MarkGraphicDirty();
  engine::Color m_Color{0, 0, 0, 0};
  int m_Size = 0;
  OutlineType m_Type = OutlineType::None;
  engine::Ref<engine::Graphic> m_Graphic;
};

// One for each shape: on another graphic it changes nothing.
template <class Shape>
class OutlineOf : public ShapeOutline {
 protected:
  // The cast is on a pointer, so another kind of graphic gives null and not an exception. Classes
  // derived from Shape fit as well.
  bool Fits(const engine::Graphic& graphic) const override {
    return dynamic_cast<const Shape*>(&graphic) != nullptr;
  }
};
class EllipseOutline : public OutlineOf<EllipseGraphic> {};
class CapsuleOutline : public OutlineOf<CapsuleGraphic> {};
class RectangleOutline : public OutlineOf<RectangleGraphic> {};

}  // namespace MirelUI
