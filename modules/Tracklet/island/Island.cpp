/*
 * Builds an island at start from a seed: the land, then the rails, then plants and other things,
 * as meshes below this object. OnStart first gathers the track, the clearings and the seed,
 * because the later steps read them. HeightAt gives the ground's shape both to the land's mesh and
 * to the things set down on it, so the two follow the same hills.
 */
#include "modules/Tracklet/island/Island.h"

#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/island/MeshPen.h"
#include "modules/Tracklet/train/Track.h"

using namespace engine;

namespace Tracklet {

static constexpr Color32 kSand{244, 222, 166}, kMeadow{155, 208, 96}, kGrass{121, 188, 84},
    kHill{92, 165, 86}, kTop{76, 144, 92};
static constexpr Color32 kGravel{214, 196, 164}, kWood{138, 96, 74}, kRail{122, 128, 150};
static constexpr int kPatches = 6;  // the land is cut into so many by so many, for what is out of sight

void Island::Fields(FieldVisitor& f) {
  f("m_Seed", m_Seed), f("m_Radius", m_Radius), f("m_Pond", m_Pond), f("m_Clearing", m_Clearing),
      f("m_Material", m_Material), f("m_Plants", m_Plants);
  f("m_Things", m_Things);
}

void Island::OnCreate() {
  // The switch in OnActiveCameraChanged would otherwise change everything that shares this
  // material. The copy has to exist before OnStart, where MakeThings hands it to the trees.
  if (m_Plants) m_Plants = m_Plants->Copy();
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &Island::OnActiveCameraChanged});
}
// From outside, trees get out of the way.
void Island::OnActiveCameraChanged(std::string type) {
  if (m_Plants) m_Plants->SetFloat("_Clear", type == CameraType::ThirdPerson ? 19 : 0);
}

void Island::OnStart() {
  track_ = Track::Instance();
  random_.Seed(static_cast<uint64_t>(m_Seed));
  for (const Ref<TrackPlace>& place : World::FindAll<TrackPlace>(Inactive::kInclude))
    clearings_.push_back(place->Owner().Position());
  MakeLand();
  MakeRails();
  MakeThings();
}

Ref<SceneObject> Island::Show(const char* name, Ref<Mesh> mesh, const Ref<Material>& material) {
  Ref<SceneObject> object = SceneObject::Create(name, &Owner());
  Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
  renderer->SetSharedMesh(std::move(mesh));
  renderer->SetSharedMaterial(material);
  return object;
}

// --- Land

static float Flat(float x, float z, const Vector3& a) { return std::hypot(x - a.x, z - a.z); }

// Works in layers, and the later ones win: noise hills, levelled near the track and in clearings,
// then sunk at the coast, and last the pond.
float Island::HeightAt(float x, float z) const {
  float toTrack = track_->DistanceTo({x, 0, z});
  float hills =
      PerlinNoise(x * 0.021f + 40, z * 0.021f + 9) * 17 + PerlinNoise(x * 0.07f + 3, z * 0.07f) * 3 - 4.5f;
  // Level up to 7 units from the track and at full height from 31; at 19 the factor is a half.
  float height = std::max(hills, 0.0f) * SmoothStep(0, 1, (toTrack - 7) / 24);
  // With m_Clearing 10 the ground is level within 6 units of the middle, and the hills are back at
  // 16.
  for (const Vector3& clearing : clearings_)
    height *= SmoothStep(0, 1, (Flat(x, z, clearing) - m_Clearing * 0.6f) / m_Clearing);
  float angle = std::atan2(z, x),
        coast = m_Radius * (1 + 0.05f * std::sin(angle * 3 + 1) + 0.03f * std::sin(angle * 7));
  // Sinks from 16 units inside the coast line down to -3 at 4 units beyond it. The two sines bend
  // that line by no more than 8 percent of the radius.
  height = Lerp(height, -3, SmoothStep(0, 1, (std::hypot(x, z) - coast + 16) / 20));
  float pond = Flat(x, z, {m_Pond.x, 0, m_Pond.z}) *
               (1 + 0.12f * std::sin(std::atan2(z - m_Pond.z, x - m_Pond.x) * 3));
  // m_Pond.y is the pond's radius. The bed reaches to 6 units inside the rim, and the land is back
  // 6 units outside. The last shift puts level ground at -0.12, just above the -0.14 where ColorAt
  // turns to sand and the -0.13 that IsFree asks for, so these numbers have to change together.
  return Lerp(-2.2f, height, SmoothStep(0, 1, (pond - m_Pond.y + 6) / 12)) - 0.12f;
}

static Color32 ColorAt(float height, float patch) {
  if (height < 0.0f - 0.14f) return kSand;
  return height > 8 ? kTop : height > 3.5f ? kHill : patch > 0.52f ? kMeadow : kGrass;
}

void Island::MakeLand() {
  constexpr int kCells = 20;  // of a patch, each way
  constexpr int kSide = kPatches * kCells;
  // The grid reaches 20 units beyond the radius each way: m_Radius 100 gives 240 / 120 = 2 a cell,
  // from -120.
  float cell = (m_Radius * 2 + 40) / kSide, start = -cell * kSide / 2;
  std::vector<Vector3> grid;
  auto at = [&](int i, int j) -> const Vector3& {
    return grid[static_cast<size_t>(Clamp(j, 0, kSide) * (kSide + 1) + Clamp(i, 0, kSide))];
  };
  for (int j = 0; j <= kSide; ++j)
    for (int i = 0; i <= kSide; ++i) {
      float x = start + cell * static_cast<float>(i), z = start + cell * static_cast<float>(j);
      grid.emplace_back(x, HeightAt(x, z), z);
    }
  for (int patch = 0; patch < kPatches * kPatches; ++patch) {
    // First column and row of the patch in the whole grid: patch 8 begins at column 40, row 20.
    int left = patch % kPatches * kCells, low = patch / kPatches * kCells;
    MeshPen pen;
    for (int j = 0; j <= kCells; ++j)
      for (int i = 0; i <= kCells; ++i) {
        const Vector3& place = at(left + i, low + j);
        // Takes its neighbours from the whole grid, so two patches get the same normal along their
        // common edge and the light shows no seam. At the outer edge the clamp in at() leaves a
        // one-sided slope.
        Vector3 normal = Cross(at(left + i, low + j + 1) - at(left + i, low + j - 1),
                               at(left + i + 1, low + j) - at(left + i - 1, low + j));
        pen.Point(place, normal.Normalized(),
                  ColorAt(place.y, PerlinNoise(place.x * 0.06f, place.z * 0.06f + 70)));
      }
    for (uint32_t j = 0; j < kCells; ++j)
      for (uint32_t i = 0; i < kCells; ++i) {
        // A row has 21 points, so b is the same column one row on: a = 0 gives b = 21.
        uint32_t a = j * (kCells + 1) + i, b = a + kCells + 1;
        pen.Triangle(a, b, b + 1);
        pen.Triangle(a, b + 1, a + 1);
      }
    Ref<SceneObject> land = Show("Land", pen.Finish(), m_Material);
    land->SetLayer(9);  // keeps the camera out of the hills
    land->Add<MeshCollider3D>()->SetSharedMesh(land->Get<MeshRenderer>()->SharedMesh());
  }
}

// --- Rails

void Island::MakeRails() {
  constexpr int kParts = 16;
  // Sleepers to a part, cut to a whole number. A track of 510 gives 510 / 1.25 / 16 = 25.5, so 25,
  // and the average spacing grows to 1.275.
  int sleepers = static_cast<int>(track_->Length() / 1.25f / kParts);
  for (int part = 0; part < kParts; ++part) {
    MeshPen pen;
    for (int i = 0; i < sleepers; ++i) {
      float time = (static_cast<float>(part) + static_cast<float>(i) / static_cast<float>(sleepers)) / kParts;
      float next = time + 1.0f / static_cast<float>(kParts * sleepers);
      Vector3 from = track_->PositionAt(time), to = track_->PositionAt(next), up{0, 1, 0};
      // The far side uses the direction at the far end, which is where the next stretch begins, so
      // the pieces meet in bends.
      Vector3 ahead = track_->DirectionAt(time), right = Cross(up, ahead).Normalized(),
              rightThere = Cross(up, track_->DirectionAt(next)).Normalized();
      // With the track at height 0, the foot lies below the level ground at -0.12, so the gravel's
      // slopes run into the land.
      Vector3 bed{0, 0.08f, 0}, foot{0, -0.25f, 0};
      pen.Quad(from - right * 1.9f + bed, to - rightThere * 1.9f + bed, to + rightThere * 1.9f + bed,
               from + right * 1.9f + bed, kGravel);
      pen.Quad(from - right * 2.5f + foot, to - rightThere * 2.5f + foot, to - rightThere * 1.9f + bed,
               from - right * 1.9f + bed, kGravel);
      pen.Quad(from + right * 1.9f + bed, to + rightThere * 1.9f + bed, to + rightThere * 2.5f + foot,
               from + right * 2.5f + foot, kGravel);
      pen.Block(from + up * 0.2f, right * 1.45f, ahead * 0.24f, 0.2f, kWood);
      for (float side : {-0.95f, 0.95f}) {
        Vector3 a = from + right * side + up * 0.36f, b = to + rightThere * side + up * 0.36f,
                w = right * 0.08f, v = rightThere * 0.08f, down = up * -0.18f;
        pen.Quad(a - w, b - v, b + v, a + w, kRail);
        pen.Quad(a - w + down, b - v + down, b - v, a - w, kRail);
        pen.Quad(a + w, b + v, b + v + down, a + w + down, kRail);
      }
    }
    Show("Rails", pen.Finish(), m_Material);
  }
}

// --- What stands about

bool Island::IsFree(const Vector3& place, const IslandThing& thing) const {
  float toTrack = track_->DistanceTo(place);
  return place.y > -0.13f && toTrack >= thing.m_FromTrack && toTrack <= thing.m_ToTrack &&
         std::all_of(clearings_.begin(), clearings_.end(),
                     [&](const Vector3& c) { return Flat(place.x, place.z, c) > m_Clearing; });
}

void Island::MakeThings() {
  using Parts = std::vector<Mesh::Part>;
  Parts low[kPatches * kPatches], tall[kPatches * kPatches];
  auto patchOf = [&](float v) {
    // At m_Radius 100, 0 falls in patch 3. 100 would give 6, so the clamp keeps it in 5, with
    // whatever stands further out.
    return Clamp(FloorToInt((v / m_Radius + 1) / 2 * kPatches), 0, kPatches - 1);
  };
  for (const IslandThing& thing : m_Things) {
    if (!thing.m_Mesh) continue;
    // Measured on the mesh itself, before m_Size. Tall things get the material that changes with
    // the camera.
    Parts* patches = thing.m_Mesh->GetBounds().Max().y > 2.5f ? tall : low;
    Vector3 group;
    // The limit on tries ends the search when free ground is scarce, so fewer than m_Count may be
    // made.
    for (int made = 0, tries = 0; made < thing.m_Count && tries < 40 * thing.m_Count; ++tries) {
      // m_Together must not be 0. With 4, things 0, 4 and 8 look for a spot anywhere, and the
      // three after each stand within 4 + 1.5 * 2 = 7 units of it along x and z.
      bool begins = made % thing.m_Together == 0;
      float spread = begins ? m_Radius : 4 + 1.5f * std::sqrt(static_cast<float>(thing.m_Together));
      Vector3 place = begins ? Vector3() : group;
      // Refused tries draw numbers too, so a change to the rules or to an entry of m_Things also
      // moves what is placed after it.
      place.x += random_.Range(-spread, spread);
      place.z += random_.Range(-spread, spread);
      place.y = HeightAt(place.x, place.z);
      if (!IsFree(place, thing)) continue;
      // Only an accepted spot becomes the middle of a group.
      if (begins) group = place;
      ++made;
      float size = thing.m_Size * random_.Range(0.8f, 1.25f);
      Quaternion turn = Quaternion::Euler(0, random_.Range(0.0f, 360.0f), 0);
      patches[patchOf(place.x) * kPatches + patchOf(place.z)].push_back(
          {thing.m_Mesh, Matrix4::Compose(place, turn, {size, size, size})});
    }
  }
  auto show = [this](const char* name, const Parts& parts, const Ref<Material>& material) {
    if (parts.empty()) return;
    const Ref<Mesh> all = Mesh::Combine(parts);
    all->OnlyDraw();
    Show(name, all, material);
  };
  for (int i = 0; i < kPatches * kPatches; ++i) {
    show("Things", low[i], m_Material);
    show("Trees", tall[i], m_Plants);
  }
}

}  // namespace Tracklet
