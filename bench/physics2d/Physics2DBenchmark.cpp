// What bodies in the scene cost beside the same bodies in the solver alone: 500 boxes and balls that a paddle
// keeps stirring in a bin.
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <ctime>

#include "engine/core/Time.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "engine/scene/Frame.h"

using namespace engine;

namespace {

// The 600 settling steps are 10 simulated seconds, in which the bodies fall into the bin before
// anything is counted.
constexpr int kBodies = 500, kSettlingSteps = 600;
// The speed is in degrees per second; FillSolver turns 90 into about 1.57 radians for the solver.
constexpr float kPaddleSpeed = 90, kStep = 1.0f / 60;

struct Wall {
  Vector2 position, size;
};
constexpr Wall kWalls[] = {{{0, -0.5f}, {32, 1}}, {{-15.5f, 20}, {1, 60}}, {{15.5f, 20}, {1, 60}}};
constexpr Wall kPaddle{{0, 6}, {10, 0.5f}};

// Rows of 25 bodies, 1 apart sideways and 1.1 upwards. The division is done in whole numbers
// before 1.1 applies: body 27 starts at (-10, 14.1) and body 499 at (12, 33.9).
Vector2 PlaceOf(int body) { return {-12.0f + body % 25, 13.0f + body / 25 * 1.1f}; }
// A row has an odd number of bodies, so boxes and balls alternate upwards as well as sideways.
bool IsBall(int body) { return body % 2; }

void FillScene() {
  World::Reset();
  Time::Reset();
  Time::SetFixedDeltaTime(kStep);
  PhysicsSettings2D::Current() = {};
  auto add = [](const Wall& wall) {
    auto object = SceneObject::Create("wall");
    object->SetPosition(wall.position);
    object->Add<BoxCollider2D>()->SetSize(wall.size);
    return object;
  };
  for (const Wall& wall : kWalls) add(wall);
  auto paddle = add(kPaddle)->Add<Rigidbody2D>();
  paddle->SetIsKinematic(true);
  paddle->SetAngularVelocity(kPaddleSpeed);
  for (int i = 0; i < kBodies; ++i) {
    auto object = SceneObject::Create("body");
    object->SetPosition(PlaceOf(i));
    if (IsBall(i))
      object->Add<CircleCollider2D>()->SetRadius(0.4f);
    else
      object->Add<BoxCollider2D>()->SetSize({0.8f, 0.8f});
    object->Add<Rigidbody2D>();
  }
}

// Has to mirror FillScene in sizes, places and order. A change to one of them belongs in the other
// too, or the ratio compares two different piles.
void FillSolver(b2World& world) {
  auto add = [&](b2BodyType type, Vector2 position, const b2Shape& shape) {
    b2BodyDef def;
    def.type = type;
    def.position = {position.x, position.y};
    def.angularDamping = 0.05f;
    b2FixtureDef fixture;
    fixture.shape = &shape;
    fixture.density = 1;
    fixture.friction = 0.4f;
    b2Body* body = world.CreateBody(&def);
    body->CreateFixture(&fixture);
    // Makes every dynamic body weigh 1 and scales its inertia along; by area a box would weigh
    // 0.64 and a ball about 0.5. Walls and paddle have mass 0 and are passed over, which also
    // avoids a division by 0.
    b2MassData mass;
    body->GetMassData(&mass);
    if (mass.mass > 0) {
      mass.I /= mass.mass;
      mass.mass = 1;
      body->SetMassData(&mass);
    }
    return body;
  };
  auto box = [](Vector2 size) {
    b2PolygonShape shape;
    shape.SetAsBox(size.x / 2, size.y / 2);
    return shape;
  };
  for (const Wall& wall : kWalls) add(b2_staticBody, wall.position, box(wall.size));
  add(b2_kinematicBody, kPaddle.position, box(kPaddle.size))->SetAngularVelocity(kPaddleSpeed * kDegToRad);
  b2CircleShape ball;
  ball.m_radius = 0.4f;
  for (int i = 0; i < kBodies; ++i) {
    if (IsBall(i))
      add(b2_dynamicBody, PlaceOf(i), ball);
    else
      add(b2_dynamicBody, PlaceOf(i), box({0.8f, 0.8f}));
  }
}

double ThreadMicroseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return now.tv_sec * 1e6 + now.tv_nsec * 1e-3;
}

// Both take turns, so that what else the machine does weighs on them alike. They move in the same way.
void StepOf500Bodies(benchmark::State& state) {
  FillScene();
  b2World world({0, -9.81f});
  FillSolver(world);
  double scene = 0, solver = 0;
  // Steps -600 to -1 settle both piles. The || asks KeepRunning from step 0 on, so settling
  // neither starts the timer nor uses up iterations.
  for (int step = -kSettlingSteps; step < 0 || state.KeepRunning(); ++step) {
    double start = ThreadMicroseconds();
    Frame::Run(kStep);
    double middle = ThreadMicroseconds();
    world.Step(kStep, 8, 3);
    if (step < 0) continue;
    scene += middle - start;
    solver += ThreadMicroseconds() - middle;
  }
  state.counters["scene_us"] = benchmark::Counter(scene, benchmark::Counter::kAvgIterations);
  state.counters["solver_us"] = benchmark::Counter(solver, benchmark::Counter::kAvgIterations);
  state.counters["ratio"] = scene / solver;
  World::Reset();
}
// 6000 steps are 100 simulated seconds, or 25 turns of the paddle.
BENCHMARK(StepOf500Bodies)->Iterations(6000)->Unit(benchmark::kMicrosecond);

// No frame runs inside the loop, so the pile stands still. Each ray points 0.1 radians further
// than the last, about 63 to a circle, which mixes near and far hits.
void RayAmong500Bodies(benchmark::State& state) {
  FillScene();
  Frame::Run(kStep, kSettlingSteps);
  float angle = 0;
  for (auto _ : state) {
    angle += 0.1f;
    benchmark::DoNotOptimize(Physics2D::Raycast({0, 12}, {std::cos(angle), std::sin(angle)}, 20).distance);
  }
  World::Reset();
}
BENCHMARK(RayAmong500Bodies);

}  // namespace
