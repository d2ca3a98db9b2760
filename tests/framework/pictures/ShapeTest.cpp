// Shapes cover what they should, and meshes fit their rectangles.
#include "framework/pictures/canvas/MeshGraphic.h"
#include "framework/pictures/canvas/ShapeGraphic.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;
using namespace MirelUI;

namespace {

// Makes the FillMesh of any shape public, so that a test can look at its triangles without drawing
// a frame.
template <class Base>
struct Open : Base {
  using Base::FillMesh;
  UiMesh Filled() {
    UiMesh mesh;
    this->FillMesh(mesh);
    return mesh;
  }
};

// Adds up half the cross product of each three corners: (0,0), (4,0), (0,3) give 6. The absolute
// value makes the winding irrelevant, and triangles that overlap count twice. Writing i + 2 on the
// left keeps an empty list from wrapping below zero.
float Area(const std::vector<UiVertex>& corners) {
  float area = 0;
  for (size_t i = 0; i + 2 < corners.size(); i += 3) {
    Vector3 a = corners[i + 1].position - corners[i].position,
            b = corners[i + 2].position - corners[i].position;
    area += std::fabs(a.x * b.y - a.y * b.x) / 2;
  }
  return area;
}

struct ShapeTest : PictureTest {
  // Curves are cut into pieces: half a percent is lost.
  void Expect(ShapeGraphic& shape, UiMesh filled, float fill, float outer, float inner) {
    EXPECT_NEAR(Area(filled.Triangles()), fill, fill / 200);
    for (auto [type, area] :
         {std::pair(OutlineType::Outer, outer), {OutlineType::Inner, inner}, {OutlineType::None, 0.0f}}) {
      GraphicUtil::Vertices ring;
      shape.AddOutline(ring, {1, 0, 0}, 4, type);
      EXPECT_NEAR(Area(ring), area, area / 200);
    }
  }
  template <class Shape>
  Open<Shape>& Make(Rect place) {
    // The scene object owns the shape, so the reference returned holds as long as that object
    // does.
    auto shape = Box("shape", &canvas->Owner(), place)->Owner().Add<Open<Shape>>();
    shape->SetType(FillType::Fill);
    return *shape;
  }
};

TEST_F(ShapeTest, CoverTheirArea) {
  auto& ellipse = Make<EllipseGraphic>({0, 0, 100, 50});
  // The half axes are 50 and 25. The outer ring reaches to 54 and 29, the inner one goes in to 46
  // and 21.
  Expect(ellipse, ellipse.Filled(), kPi * 50 * 25, kPi * (54 * 29 - 50 * 25), kPi * (50 * 25 - 46 * 21));
  // Lying or standing, the capsule is a 100 by 100 middle with two half circles of radius 50. Its
  // two straight sides add 2 * 100 * 4 = 800 to either ring.
  for (Rect place : {Rect{0, 0, 200, 100}, Rect{0, 0, 100, 200}}) {
    auto& capsule = Make<CapsuleGraphic>(place);
    float ring = kPi * (54 * 54 - 50 * 50), innerRing = kPi * (50 * 50 - 46 * 46);
    Expect(capsule, capsule.Filled(), 10000 + kPi * 2500, ring + 800, innerRing + 800);
  }
  auto& square = Make<RectangleGraphic>({0, 0, 100, 60});
  // Four strips along the sides give 2 * (100 + 60) * 4 = 1280. Outside, the corners stay open;
  // inside, the strips overlap there and the overlap counts twice.
  Expect(square, square.Filled(), 6000, 1280, 1280);
  square.SetRadius(20);
  // Rounding takes (4 - pi) * 20 * 20 off the corners and leaves straight sides of 60 and 20,
  // hence 2 * 80 * 4 = 640 for the strips.
  Expect(square, square.Filled(), 6000 - (4 - kPi) * 400, kPi * (24 * 24 - 400) + 640,
         kPi * (400 - 16 * 16) + 640);
  // The radius is held at 30, half the shorter side, which leaves a middle of 40 by 60 and two
  // straight sides of 40.
  square.SetRadius(1000);
  Expect(square, square.Filled(), 2400 + kPi * 900, kPi * (34 * 34 - 900) + 320, kPi * (900 - 26 * 26) + 320);
  auto& dot = Make<RectangleGraphic>({0, 0, 0.5f, 0.5f});
  // A rectangle this small yields no mesh at all.
  EXPECT_TRUE(dot.Filled().Empty());
}

TEST_F(ShapeTest, AreSeenWithTheirRings) {
  auto& shape = Make<EllipseGraphic>({100, 100, 200, 200});
  shape.SetColor({0, 1, 0});
  auto ring = shape.Owner().Add<EllipseOutline>();
  ring->SetColor({1, 0, 0});
  ring->SetSize(20);
  ring->SetType(OutlineType::Outer);
  // An outline made for another kind of shape must draw nothing here; a rectangular ring would
  // colour the corner checked below.
  auto wrong = shape.Owner().Add<RectangleOutline>();
  wrong->SetSize(20);
  wrong->SetType(OutlineType::Outer);
  Frames(2);
  EXPECT_EQ(At(200, 200), Color32(0, 255, 0));
  EXPECT_EQ(At(200, 290), Color32(0, 255, 0));
  // The circle ends 100 from its centre and the ring at 120, so 110 is in the ring. The corner
  // point is about 127 away, beyond both.
  EXPECT_EQ(At(200, 310), Color32(255, 0, 0));
  EXPECT_EQ(At(110, 110), At(700, 500)) << "the corner is empty";
}

TEST_F(ShapeTest, AMeshFitsItsRectangle) {
  auto& graphic = *Box("mesh", &canvas->Owner(), {0, 0, 100, 100})->Owner().Add<Open<MeshGraphic>>();
  // The first quad has its lower left corner at its origin; the second has no height, which a
  // scale must not divide by.
  Ref<Mesh> wide = Mesh::Quad(2, 1, {0, 0}), line = Mesh::Quad(2, 0);
  graphic.SetPixelsPerUnit(10);
  using Scale = MeshGraphicScaleMode;
  using Align = MeshGraphicAlignMode;
  struct Case {
    Ref<Mesh> mesh;
    Scale scale;
    Align align;
    Rect drawn;  // the middle of the rectangle is the origin
  };
  // At 10 pixels per unit the wide quad is 20 by 10. AspectFit takes the smaller factor, 5, and
  // AspectFill the larger, 10, which runs over the right edge. FillVertical stretches the height
  // alone. The alignment then decides which edges touch, so LowerRight starts at 50 - 20 = 30.
  for (const Case& c : {Case{wide, Scale::None, Align::None, {0, 0, 20, 10}},
                        {wide, Scale::None, Align::LowerRight, {30, -50, 20, 10}},
                        {wide, Scale::AspectFit, Align::UpperCenter, {-50, 0, 100, 50}},
                        {wide, Scale::AspectFill, Align::MiddleLeft, {-50, -50, 200, 100}},
                        {wide, Scale::Fill, Align::MiddleCenter, {-50, -50, 100, 100}},
                        {wide, Scale::FillVertical, Align::MiddleCenter, {-10, -50, 20, 100}},
                        {line, Scale::Fill, Align::MiddleCenter, {-50, 0, 100, 0}}}) {
    graphic.SetMesh(c.mesh);
    graphic.SetScaleMode(c.scale);
    graphic.SetAlignMode(c.align);
    // Starts from a real vertex, because a box begun at the origin would take that point in and
    // come out too big for LowerRight.
    Bounds drawn{graphic.Filled().vertices.at(0).position, {}};
    for (const UiVertex& vertex : graphic.Filled().vertices) drawn.Encapsulate(vertex.position);
    EXPECT_EQ((Rect{drawn.Min().x, drawn.Min().y, drawn.Size().x, drawn.Size().y}), c.drawn)
        << NameOf(c.scale) << " " << NameOf(c.align);
  }
}

}  // namespace
