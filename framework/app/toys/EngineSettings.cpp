/*
 * Copies physics, time and layer-collision settings between asset records and the engine's live
 * state. Push writes a record into the engine, Pull reads the engine into the record, and Fields
 * shows the members to a visitor by name. Each of the three kinds of record has one shared
 * default, which stays empty until its create method fills it by a Pull. That Pull takes whatever
 * is in force at the moment, so it has to come before another record's Push if it is to hold the
 * earlier values.
 */
#include "framework/app/toys/EngineSettings.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Time.h"

using namespace engine;

namespace VornaletApp {

// --- LayerCollisionMatrix

static void CheckLayers(int a, int b) {
  // Testing the smaller against 0 and the larger against 31 covers both arguments in either order.
  // A negative layer would index outside the rows, and a shift by 32 or more would be undefined.
  if (std::min(a, b) < 0 || std::max(a, b) > 31) throw std::out_of_range("Layers go from 0 to 31.");
}

// A set bit means that the pair collides, so ignoring clears it. The pair is ordered first, which
// makes (5, 2) and (2, 5) the same entry: row 2, bit 5, mask 32.
void LayerCollisionMatrix::IgnoreLayerCollision(int a, int b, bool ignore) {
  CheckLayers(a, b);
  // A visitor may have left the vector with another length. Missing rows come in as 0, which
  // ignores their pairs, and rows past the 32nd are dropped.
  m_LayerCollisionMatrix.resize(32);
  // The row is handled as unsigned because layer 31 uses the sign bit of an int.
  unsigned row = static_cast<unsigned>(m_LayerCollisionMatrix[std::min(a, b)]), bit = 1u << std::max(a, b);
  m_LayerCollisionMatrix[std::min(a, b)] = static_cast<int>(ignore ? row & ~bit : row | bit);
}

bool LayerCollisionMatrix::GetIgnoreLayerCollision(int a, int b) const {
  CheckLayers(a, b);
  size_t row = static_cast<size_t>(std::min(a, b));
  // A row that the vector doesn't have counts as ignored, the same answer that a row of 0 gives.
  // With 32 in row 2, 32 >> 5 & 1 is 1, so layers 2 and 5 are not ignored.
  return row >= m_LayerCollisionMatrix.size() ||
         !(static_cast<unsigned>(m_LayerCollisionMatrix[row]) >> std::max(a, b) & 1);
}

// Starting b at a visits each unordered pair once, a layer with itself included: 32 * 33 / 2 = 528
// calls.
void LayerCollisionMatrix::PushLayers(LayerCollisions& layers) const {
  for (int a = 0; a < 32; ++a)
    for (int b = a; b < 32; ++b) layers.SetIgnored(a, b, GetIgnoreLayerCollision(a, b));
}
// Writes only bits b >= a of row a. The lower bits of a row keep their old values, which does no
// harm because GetIgnoreLayerCollision doesn't read them.
void LayerCollisionMatrix::PullLayers(const LayerCollisions& layers) {
  for (int a = 0; a < 32; ++a)
    for (int b = a; b < 32; ++b) IgnoreLayerCollision(a, b, layers.Ignored(a, b));
}

// --- One list of (record's field, engine's setting) pairs serves writing and reading.

template <class Record, class Settings, class Both>
static void EachSetting3D(Record& r, Settings& s, const Both& both) {
  // A new setting needs a line here and another in Fields: without this one, the record would keep
  // the value but Push would not send it. The layers are absent because PushLayers and PullLayers
  // convert them pair by pair.
  both(r.m_Gravity, s.gravity);
  both(r.m_BounceThreshold, s.bounceThreshold);
  both(r.m_DefaultMaxDepenetrationVelocity, s.defaultMaxDepenetrationVelocity);
  both(r.m_SleepThreshold, s.sleepThreshold);
  both(r.m_DefaultContactOffset, s.defaultContactOffset);
  both(r.m_DefaultSolverIterations, s.defaultSolverIterations);
  both(r.m_DefaultSolverVelocityIterations, s.defaultSolverVelocityIterations);
  both(r.m_QueriesHitBackfaces, s.queriesHitBackfaces);
  both(r.m_QueriesHitTriggers, s.queriesHitTriggers);
  both(r.m_ClothInterCollisionDistance, s.clothInterCollisionDistance);
  both(r.m_ClothInterCollisionStiffness, s.clothInterCollisionStiffness);
  both(r.m_SimulationMode, s.simulationMode);
  both(r.m_AutoSyncTransforms, s.autoSyncTransforms);
  both(r.m_ReuseCollisionCallbacks, s.reuseCollisionCallbacks);
  both(r.m_ClothInterCollisionSettingsToggle, s.clothInterCollisionSettingsToggle);
  both(r.m_ClothGravity, s.clothGravity);
  both(r.m_DefaultMaxAngularSpeed, s.defaultMaxAngularSpeed);
}

// Record is deduced as const when called from Push and as non-const from Pull, which lets the same
// lines compile in both directions.
template <class Record, class Settings, class Both>
static void EachSetting2D(Record& r, Settings& s, const Both& both) {
  both(r.m_Gravity, s.gravity);
  both(r.m_VelocityIterations, s.velocityIterations);
  both(r.m_PositionIterations, s.positionIterations);
  both(r.m_VelocityThreshold, s.velocityThreshold);
  both(r.m_MaxLinearCorrection, s.maxLinearCorrection);
  both(r.m_MaxAngularCorrection, s.maxAngularCorrection);
  both(r.m_MaxTranslationSpeed, s.maxTranslationSpeed);
  both(r.m_MaxRotationSpeed, s.maxRotationSpeed);
  both(r.m_DefaultContactOffset, s.defaultContactOffset);
  both(r.m_BaumgarteScale, s.baumgarteScale);
  both(r.m_BaumgarteTimeOfImpactScale, s.baumgarteTimeOfImpactScale);
  both(r.m_TimeToSleep, s.timeToSleep);
  both(r.m_LinearSleepTolerance, s.linearSleepTolerance);
  both(r.m_AngularSleepTolerance, s.angularSleepTolerance);
  both(r.m_SimulationMode, s.simulationMode);
  both(r.m_QueriesHitTriggers, s.queriesHitTriggers);
  both(r.m_QueriesStartInColliders, s.queriesStartInColliders);
  both(r.m_CallbacksOnDisable, s.callbacksOnDisable);
  both(r.m_ReuseCollisionCallbacks, s.reuseCollisionCallbacks);
  both(r.m_AutoSyncTransforms, s.autoSyncTransforms);
}

// Both take the record first and the engine second, and differ in the side they assign. Using
// kPull in a const Push would not compile, since it assigns to the record.
static constexpr auto kPush = [](const auto& record, auto& engine) { engine = record; };
static constexpr auto kPull = [](auto& record, const auto& engine) { record = engine; };

// Fills the caller's Ref in place. If it already holds a record nothing happens, so a second call
// keeps the first snapshot even when the engine's settings have changed since.
template <class Record>
static void CreateDefault(Ref<Record>& record, const char* name) {
  if (record) return;
  record = MakeAsset<Record>();
  record->SetName(name);
  record->Pull();
}

// --- DynamicsManager

Ref<DynamicsManager>& DynamicsManager::DefaultDynamicsManager() {
  // Made on the first call and handed out by reference, so that CreateDefault can fill it. Until
  // then callers get an empty Ref.
  static Ref<DynamicsManager> record;
  return record;
}
void DynamicsManager::CreateDefaultDynamicsManager() {
  CreateDefault(DefaultDynamicsManager(), "DefaultDynamicsManager");
}
// Overwrites the engine's settings without keeping the old ones. Whoever wants them back needs a
// record pulled beforehand.
void DynamicsManager::Push() const {
  EachSetting3D(*this, PhysicsSettings3D::Current(), kPush);
  PushLayers(PhysicsSettings3D::Current().layers);
}
void DynamicsManager::Pull() {
  EachSetting3D(*this, PhysicsSettings3D::Current(), kPull);
  PullLayers(PhysicsSettings3D::Current().layers);
}
// This list is independent of EachSetting3D, in its order too. A member left out here is hidden
// from the visitor, although Push and Pull still copy it.
void DynamicsManager::Fields(FieldVisitor& f) {
  f("m_Gravity", m_Gravity);
  f("m_BounceThreshold", m_BounceThreshold);
  f("m_DefaultMaxDepenetrationVelocity", m_DefaultMaxDepenetrationVelocity);
  f("m_SleepThreshold", m_SleepThreshold);
  f("m_DefaultContactOffset", m_DefaultContactOffset);
  f("m_DefaultSolverIterations", m_DefaultSolverIterations);
  f("m_DefaultSolverVelocityIterations", m_DefaultSolverVelocityIterations);
  f("m_QueriesHitBackfaces", m_QueriesHitBackfaces);
  f("m_QueriesHitTriggers", m_QueriesHitTriggers);
  f("m_SimulationMode", m_SimulationMode);
  f("m_AutoSyncTransforms", m_AutoSyncTransforms);
  f("m_ReuseCollisionCallbacks", m_ReuseCollisionCallbacks);
  f("m_ClothGravity", m_ClothGravity);
  f("m_DefaultMaxAngularSpeed", m_DefaultMaxAngularSpeed);
  // Visited as raw rows, so the visitor decides the vector's length. The layer methods cope with a
  // short or a long one.
  f("m_LayerCollisionMatrix", m_LayerCollisionMatrix);
  f("m_ClothInterCollisionSettingsToggle", m_ClothInterCollisionSettingsToggle);
  f("m_ClothInterCollisionDistance", m_ClothInterCollisionDistance);
  f("m_ClothInterCollisionStiffness", m_ClothInterCollisionStiffness);
}

// --- Physics2DSettings

Ref<Physics2DSettings>& Physics2DSettings::DefaultPhysics2DSettings() {
  static Ref<Physics2DSettings> record;
  return record;
}
void Physics2DSettings::CreateDefaultPhysics2DSettings() {
  CreateDefault(DefaultPhysics2DSettings(), "DefaultPhysics2DSettings");
}
void Physics2DSettings::Push() const {
  EachSetting2D(*this, PhysicsSettings2D::Current(), kPush);
  PushLayers(PhysicsSettings2D::Current().layers);
}
void Physics2DSettings::Pull() {
  EachSetting2D(*this, PhysicsSettings2D::Current(), kPull);
  PullLayers(PhysicsSettings2D::Current().layers);
}
void Physics2DSettings::Fields(FieldVisitor& f) {
  f("m_Gravity", m_Gravity);
  f("m_VelocityIterations", m_VelocityIterations);
  f("m_PositionIterations", m_PositionIterations);
  f("m_VelocityThreshold", m_VelocityThreshold);
  f("m_MaxLinearCorrection", m_MaxLinearCorrection);
  f("m_MaxAngularCorrection", m_MaxAngularCorrection);
  f("m_MaxTranslationSpeed", m_MaxTranslationSpeed);
  f("m_MaxRotationSpeed", m_MaxRotationSpeed);
  f("m_BaumgarteScale", m_BaumgarteScale);
  f("m_BaumgarteTimeOfImpactScale", m_BaumgarteTimeOfImpactScale);
  f("m_TimeToSleep", m_TimeToSleep);
  f("m_LinearSleepTolerance", m_LinearSleepTolerance);
  f("m_AngularSleepTolerance", m_AngularSleepTolerance);
  f("m_DefaultContactOffset", m_DefaultContactOffset);
  f("m_SimulationMode", m_SimulationMode);
  f("m_QueriesHitTriggers", m_QueriesHitTriggers);
  f("m_QueriesStartInColliders", m_QueriesStartInColliders);
  f("m_CallbacksOnDisable", m_CallbacksOnDisable);
  f("m_ReuseCollisionCallbacks", m_ReuseCollisionCallbacks);
  f("m_AutoSyncTransforms", m_AutoSyncTransforms);
  // The matrix is inherited, but LayerCollisionMatrix has no Fields of its own, so each physics
  // record has to list it.
  f("m_LayerCollisionMatrix", m_LayerCollisionMatrix);
}

// --- TimeManager

Ref<TimeManager>& TimeManager::DefaultTimeManager() {
  static Ref<TimeManager> record;
  return record;
}
void TimeManager::CreateDefaultTimeManager() { CreateDefault(DefaultTimeManager(), "DefaultTimeManager"); }
// Time offers a setter and a getter for each value instead of a settings object, so the copies are
// written out. A new value needs a line in Push, in Pull and in Fields.
void TimeManager::Push() const {
  Time::SetFixedDeltaTime(m_FixedTimestep);
  Time::SetMaximumDeltaTime(m_MaximumAllowedTimestep);
  Time::SetTimeScale(m_TimeScale);
  Time::SetMaximumParticleDeltaTime(m_MaximumParticleTimestep);
}
void TimeManager::Pull() {
  m_FixedTimestep = Time::FixedDeltaTime();
  m_MaximumAllowedTimestep = Time::MaximumDeltaTime();
  m_TimeScale = Time::TimeScale();
  m_MaximumParticleTimestep = Time::MaximumParticleDeltaTime();
}
void TimeManager::Fields(FieldVisitor& f) {
  f("m_FixedTimestep", m_FixedTimestep);
  f("m_MaximumAllowedTimestep", m_MaximumAllowedTimestep);
  f("m_TimeScale", m_TimeScale);
  f("m_MaximumParticleTimestep", m_MaximumParticleTimestep);
}

}  // namespace VornaletApp
