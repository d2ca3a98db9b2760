/*
 * Tests the spline and the components that work along it, mostly on a straight line where
 * positions can be read off the time. Points come as nodes with handles between them, so every
 * third one is a node. They are local to the spline's object, while GetPoint answers in world
 * coordinates from points that are kept until an update. The extensions and path components take
 * times between 0 and 1 on the same spline and follow it when it changes shape.
 */
#include "engine/render/Renderer.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/spare/MeshFollowPath.h"
#include "toolkit/spare/PopulateOverPath.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"

using namespace engine;
using namespace Toolkit;

// Sets stored fields as content does.
struct Setter : FieldVisitor {
  std::string name;
  float number;
  Setter(std::string name, float number) : name(std::move(name)), number(number) {}
  void Visit(const char* field, void* value, const FieldType& type) override {
    // Fields offers its fields by name and address. The kind tells what the address points to, so
    // each cast is made only for its own kind, and a field of another kind stays as it is.
    if (name != field) return;
    if (type.kind == FieldKind::kBool) *static_cast<bool*>(value) = number != 0;
    if (type.kind == FieldKind::kFloat) *static_cast<float*>(value) = number;
  }
};

class SplineTest : public WorldTest {
 protected:
  // Along x from 0 to 10; with two segments, the second one is four times as long.
  static Ref<RudizazevaSpline> Straight(int segments = 1) {
    // Handles at the thirds of a segment give an even speed, so that x is exactly 10 * t with one
    // segment.
    auto spline = SceneObject::Create("spline")->Add<RudizazevaSpline>();
    if (segments == 1)
      spline->SetPoints({{0, 0}, {10 / 3.f, 0}, {20 / 3.f, 0}, {10, 0}});
    else
      spline->SetPoints({{0, 0}, {1, 0}, {1, 0}, {2, 0}, {4, 0}, {8, 0}, {10, 0}});
    return spline;
  }
  // Reaches stored fields by name, without a setter. The default of 1 switches a bool on.
  static void Set(RudizazevaSpline& spline, const char* field, float number = 1) {
    Setter setter(field, number);
    spline.Fields(setter);
  }
};

TEST_F(SplineTest, TimesOnASpline) {
  Ref<RudizazevaSpline> spline = Straight();
  auto at = [&](float t) { return spline->GetPoint(t).x; };
  EXPECT_FLOAT_EQ(at(0), 0);
  EXPECT_FLOAT_EQ(at(1), 10);
  EXPECT_FLOAT_EQ(at(1.5f), 10);
  // A negative time counts back from the end: 1 - 0.25 = 0.75. A time above 1 stays at the end.
  EXPECT_FLOAT_EQ(at(-0.25f), 7.5f);
  EXPECT_FLOAT_EQ(Straight(2)->GetPoint(0.5f).x, 2) << "each segment takes as long";
  Set(*spline, "timeModulus");
  Set(*spline, "timeOffset", 0.25f);
  // The offset is added before wrapping: 0.9 + 0.25 = 1.15 becomes 0.15.
  EXPECT_NEAR(at(0.9f), 1.5f, 1e-4f);
  Set(*spline, "reverse");
  Set(*spline, "timeOffset", 0);
  // Reversed, 0.25 is read as 0.75. The offset was put back to 0 so that it doesn't mix in.
  EXPECT_NEAR(at(0.25f), 7.5f, 1e-4f);
}

TEST_F(SplineTest, DirectionsAndLengths) {
  Ref<RudizazevaSpline> spline = Straight();
  EXPECT_EQ(spline->GetDirection(0.3f), Vector3(1, 0, 0));
  EXPECT_EQ(spline->GetNormal(0.3f), Vector3(0, 0, 1)) << "left of who goes to the right";
  // Nothing lies ahead of the end, so the direction is zero unless the second argument asks for a
  // usable one.
  EXPECT_EQ(spline->GetDirection(1), Vector3());
  EXPECT_EQ(spline->GetDirection(1, true), Vector3(1, 0, 0));
  // Measured between samples at steps of 1/100 that begin at 0 and stop before 1. The last one is
  // at 0.99, which leaves 99 stretches of 0.1.
  EXPECT_NEAR(spline->GetLength(100), 9.9f, 1e-3f);
  // Steps of 1 / 2.5 = 0.4 give samples at 0, 0.4 and 0.8. A count of 1 has just the sample at 0
  // and so no length.
  EXPECT_NEAR(spline->GetLength(2.5f), 8, 1e-3f);
  EXPECT_EQ(spline->GetLength(1), 0);
  EXPECT_NEAR(spline->ClosestTimeFromPoint({5, 1}), 0.5f, 1e-3f);
  EXPECT_NEAR(spline->ClosestPointFromPosition({2.34f, 5}).x, 2.34f, 0.01f);
}

TEST_F(SplineTest, StaysUntilItIsUpdated) {
  Ref<RudizazevaSpline> spline = Straight();
  // Makes the spline work out its points now, so that the move below finds them already kept.
  spline->GetPoint(0);
  int told = 0;
  spline->onTriggerUpdate.Add([&told] { ++told; });
  spline->Owner().SetPosition({0, 3});
  EXPECT_EQ(spline->GetPoint(1), Vector3(10, 0));
  spline->UpdateSpline(true);
  // Nothing has changed since the first update, so the listeners aren't told again.
  spline->UpdateSpline(true);
  EXPECT_EQ(spline->GetPoint(1), Vector3(10, 3));
  EXPECT_EQ(told, 1);
}

TEST_F(SplineTest, GetsAnotherShape) {
  using Mode = BezierControlPointMode;
  using Points = std::vector<Vector3>;
  // Each case starts from the same three nodes and lists all points afterwards. Removing a node
  // takes three points away, so seven become four: the middle one goes with both its handles, and
  // an end goes with its own handle and the neighbour's handle that faced it. When the first two
  // nodes swap, the one from 0 has just the handle at 1 and gets the mirrored one at -1 for its
  // new place in the middle.
  struct Case {
    const char* what;
    void (*change)(RudizazevaSpline&);
    Points after;
  };
  // Three nodes, at 0, 3 and 6.
  const Points start{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}};
  for (const Case& c : std::initializer_list<Case>{
           {"a node takes its handles along",
            [](auto& s) {
              s.SetControlPoint(3, {3, 1});
            },
            {{0, 0}, {1, 0}, {2, 1}, {3, 1}, {4, 1}, {5, 0}, {6, 0}}},
           {"a free handle moves alone",
            [](auto& s) {
              s.SetControlPoint(2, {3, 2});
            },
            {{0, 0}, {1, 0}, {3, 2}, {3, 0}, {4, 0}, {5, 0}, {6, 0}}},
           {"aligned: the other one keeps its length",
            [](auto& s) {
              // The handle moves to 2 above the node. The other one turns to point straight down
              // but keeps its length of 1, which gives (3, -1).
              s.SetControlPointMode(3, Mode::Aligned);
              s.SetControlPoint(2, {3, 2});
            },
            {{0, 0}, {1, 0}, {3, 2}, {3, 0}, {3, -1}, {5, 0}, {6, 0}}},
           {"mirrored",
            [](auto& s) {
              // Unlike in the aligned mode, the length is taken over too: 2 above gives 2 below.
              s.SetControlPointMode(3, Mode::Mirrored);
              s.SetControlPoint(4, {3, 2});
            },
            {{0, 0}, {1, 0}, {3, -2}, {3, 0}, {3, 2}, {5, 0}, {6, 0}}},
           {"closed",
            [](auto& s) { s.SetLoop(true); },
            {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {-1, 0}, {0, 0}}},
           {"both ends of a loop move",
            [](auto& s) {
              // Closing puts the last node onto the first and mirrors handle 1 into handle 5, at
              // (-1, 0). Moving either end then moves both, together with the two handles.
              s.SetLoop(true);
              s.SetControlPoint(6, {0, 1});
            },
            {{0, 1}, {1, 1}, {2, 0}, {3, 0}, {4, 0}, {-1, 1}, {0, 1}}},
           {"one more at the end",
            [](auto& s) { s.AddNode(); },
            {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}, {6.5f, 0}, {7, 0}, {7.5f, 0}}},
           {"one more in a loop's last segment",
            [](auto& s) {
              // The new points go on in steps of 0.5 from the last point before them. In an open
              // spline that is 6, here it is the handle at 4, because the closing handle and node
              // have to stay last.
              s.SetLoop(true);
              s.AddNode();
            },
            {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {4.5f, 0}, {5, 0}, {5.5f, 0}, {-1, 0}, {0, 0}}},
           {"one more where it is wanted",
            [](auto& s) {
              // The nearest segment is split, and the new node gets handles half a unit to either
              // side along it.
              s.InsertNodeFromPosition({1.5f, 1});
            },
            {{0, 0}, {1, 0}, {1, 1}, {1.5f, 1}, {2, 1}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}}},
           {"without the first", [](auto& s) { s.RemoveFirst(); }, {{3, 0}, {4, 0}, {5, 0}, {6, 0}}},
           {"without the middle", [](auto& s) { s.RemoveNode(1); }, {{0, 0}, {1, 0}, {5, 0}, {6, 0}}},
           {"without the last", [](auto& s) { s.RemoveLast(); }, {{0, 0}, {1, 0}, {2, 0}, {3, 0}}},
           {"the other way round",
            [](auto& s) { s.ReverseAllNodes(); },
            {{6, 0}, {5, 0}, {4, 0}, {3, 0}, {2, 0}, {1, 0}, {0, 0}}},
           {"two nodes with their handles",
            [](auto& s) { s.SwapNodes(0, 1); },
            {{3, 0}, {4, 0}, {-1, 0}, {0, 0}, {1, 0}, {5, 0}, {6, 0}}},
       }) {
    Ref<RudizazevaSpline> spline = SceneObject::Create("spline")->Add<RudizazevaSpline>();
    spline->SetPoints(start);
    c.change(*spline);
    // The loop below indexes both lists, so a different count has to end the test here.
    ASSERT_EQ(spline->Points().size(), c.after.size()) << c.what;
    for (size_t i = 0; i < c.after.size(); ++i)
      EXPECT_LT(Distance(spline->Points()[i], c.after[i]), 0.01f) << c.what << ": point " << i;
  }
  Ref<RudizazevaSpline> shortest = Straight();
  // A spline needs a segment to exist, so the last two nodes can't be reduced. Valid nodes here
  // are 0 and 1, which makes 2 too large.
  EXPECT_THROW(shortest->RemoveFirst(), std::out_of_range);
  EXPECT_THROW(shortest->AddNode(2), std::out_of_range);
  // Not brought to length 1, unlike a direction: three times the first handle's distance of 10/3.
  EXPECT_EQ(shortest->GetVelocity(0.3f), Vector3(10, 0));
}

TEST_F(SplineTest, ReshapingMovesTiedObjects) {
  Ref<RudizazevaSpline> spline = Straight(2);
  spline->Owner().SetPosition({0, 5});
  Ref<SceneObject> post = SceneObject::Create("post");
  post->SetPosition({2, 5});
  // The list goes by point index, handles included, so the post belongs to index 3, the middle
  // node. It may be shorter than the list of points.
  SetField(*spline, "transformNodes", std::vector<TransformNode>{{}, {}, {}, {.transform = post}});
  spline->SetControlPoint(3, {2, 1});
  // The local point (2, 1) plus the object's height of 5.
  EXPECT_EQ(post->Position(), Vector3(2, 6));
  EXPECT_EQ(spline->GetPoint(0.5f), Vector3(2, 6));
  // Point 3 becomes point 0, and the tied objects have to shift along with the points, or the post
  // would pull the wrong one.
  spline->RemoveFirst();
  EXPECT_EQ(spline->GetPoint(0), Vector3(2, 6)) << "the object is tied to the same node";
  EXPECT_EQ(spline->ExportToTransforms().back()->Position(), Vector3(10, 5));
}

TEST_F(SplineTest, DirectionsBetweenKeys) {
  Ref<RudizazevaSpline> spline = Straight();
  auto up = spline->Owner().Add<SplineExtensionDirectionVector>();
  up->Init(*spline);
  EXPECT_EQ(up->GetInterpolatedDirectionVector(0.7f), Vector3(0, 0, 1));
  up->GetDirectionVectors() = {{.time = 0.2f, .direction = {0, 1, 0}},
                               {.time = 0.8f, .direction = {1, 0, 0}}};
  // Halfway between the keys at 0.2 and 0.8. The result is a plain mix and isn't brought to length
  // 1.
  EXPECT_EQ(up->GetInterpolatedDirectionVector(0.5f), Vector3(0.5f, 0.5f, 0));
  // Without a loop, times outside the keys take the nearest one.
  EXPECT_EQ(up->GetInterpolatedDirectionVector(0.9f), Vector3(1, 0, 0));
  EXPECT_EQ(up->GetInterpolatedDirectionVector(0.1f), Vector3(0, 1, 0));
  Set(*spline, "loop");
  // In a loop the keys also meet across the end: from 0.8 to 1.2 is 0.4, and 0.9 is a quarter of
  // that. The time 0.1 counts as 1.1, three quarters of the way.
  EXPECT_EQ(up->GetInterpolatedDirectionVector(0.9f), Vector3(0.75f, 0.25f, 0));
  EXPECT_EQ(up->GetInterpolatedDirectionVector(0.1f), Vector3(0.25f, 0.75f, 0));
  up->GetDirectionVectors()[0].directionMode = DirectionMode::Predefined;
  up->GetDirectionVectors()[0].predefinedDirectionMode = PredefinedDirectionModes::Up;
  spline->RefreshSplineExtensions();
  EXPECT_EQ(up->GetDirectionVectors()[0].direction, Vector3(0, 1, 0));
}

TEST_F(SplineTest, AnAreaTellsWhoComesAndGoes) {
  Ref<RudizazevaSpline> spline = Straight();
  auto area = spline->Owner().Add<SplineExtensionEventArea>();
  area->spline = spline;
  area->startTime = 0.4f;
  area->endTime = 0.6f;
  Ref<SceneObject> walker = SceneObject::Create("walker");
  area->eventTriggerAgents = {walker};
  std::string told;
  area->onEnter.Add([&told](float) { told += "in "; });
  area->onUpdate.Add([&told](float) { told += "stay "; });
  area->onExit.Add([&told](float) { told += "out "; });
  // The area spans x from 4 to 6. The walker is before it, enters, stays, strays 3 units from the
  // line and so leaves, enters again and passes the end. The frame of entering tells only "in",
  // not "stay".
  for (Vector3 at : {Vector3(1, 0), {4.5f, 0.5f}, {5, 0}, {5, 3}, {5, 0}, {9, 0}}) {
    walker->SetPosition(at);
    Frames(1);
  }
  EXPECT_EQ(told, "in stay out in out ");
}

TEST_F(SplineTest, CopiesAlongAStretch) {
  Ref<RudizazevaSpline> spline = Straight();
  auto stretch = spline->Owner().Add<SplineExtensionValueCurve>();
  stretch->endTime = 1;
  auto lamps = SceneObject::Create("lamps")->Add<PopulateOverPath>();
  lamps->spline = spline;
  lamps->populationArea = stretch;
  lamps->cloneObject = SceneObject::Create("lamp");
  // The first lamp stands one spacing from the start, so a line of 10 carries them at 2, 4, 6, 8
  // and 10.
  lamps->spacing = 2;
  Frames(1);
  // The last one stands at the end, and isn't joined by thousands more.
  ASSERT_EQ(lamps->Owner().ChildCount(), 5);
  EXPECT_NEAR(lamps->Owner().Child(0).Position().x, 2, 0.05f);
  EXPECT_NEAR(lamps->Owner().Child(3).Position().x, 8, 0.1f);
}

TEST_F(SplineTest, AMeshBendsAlongIt) {
  Ref<RudizazevaSpline> spline = Straight();
  auto pipe = SceneObject::Create("pipe")->Add<MeshFollowPath>();
  auto renderer = pipe->Owner().Add<MeshRenderer>();
  pipe->path = spline;
  pipe->baseMesh = MakeAsset<Mesh>();
  // The mesh runs along z from -2 to 2, and this length is laid onto the path. Corners 0 and 1
  // mark its start and corner 2 its end.
  pipe->baseMesh->positions = {{0, 0, -2}, {0, 1, -2}, {0, 0, 2}};
  pipe->baseMesh->triangles = {{0, 1, 2}};
  pipe->distributionMode = MeshFollowPath::MeshDistributionMode::TemporalDistributed;
  // Each copy covers half of the time, so two copies with three corners each follow one another.
  pipe->temporalInterval = 0.5f;
  Frames(1);
  // Asks for the shared mesh anew on each call, so that it also holds after the mesh was rebuilt.
  const auto corner = [&](size_t i) { return renderer->SharedMesh()->positions.at(i); };
  ASSERT_EQ(renderer->SharedMesh()->VertexCount(), 6);
  EXPECT_EQ(corner(1), Vector3(0, 1));
  // The first copy ends at time 0.5, where x is 5 and the uv is 0.5 as well. The second copy ends
  // with the path.
  EXPECT_LT(Distance(corner(2), {5, 0}), 1e-3f);
  EXPECT_LT(Distance(corner(5), {10, 0}), 0.01f);
  EXPECT_NEAR(renderer->SharedMesh()->uv[2].x, 0.5f, 1e-3f);
  // The second copy's corner numbers are shifted by the three of the first: 2 + 3 = 5.
  EXPECT_EQ(renderer->SharedMesh()->triangles[0].back(), 5u);
  spline->SetControlPoint(3, {10, 3});
  Frames(2);
  EXPECT_LT(Distance(corner(5), {10, 3}), 0.01f) << "it follows the new shape";
}
