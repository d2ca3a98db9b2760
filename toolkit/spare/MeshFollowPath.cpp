/*
 * Lays copies of baseMesh end to end along a path and shows them as one mesh. Build measures the
 * path first, since ShareAt needs those lengths for the texture, then lets GetNextTime cut it into
 * stretches and has AddCopy bend one copy into each. When the path reports a change, the whole
 * mesh is built anew.
 */
#include "toolkit/spare/MeshFollowPath.h"

#include <algorithm>

#include "engine/render/Renderer.h"

using namespace engine;

namespace Toolkit {

static constexpr float MAX_CLAMPED_VALUE = 0.9999f;  // a loop begins anew at 1

void MeshFollowPath::Fields(FieldVisitor& f) {
  f("baseMesh", baseMesh), f("path", path), f("offset", offset), f("scale", scale);
  f("distributionMode", distributionMode), f("temporalInterval", temporalInterval);
  f("spatialInterval", spatialInterval);
}

void MeshFollowPath::OnStart() {
  if (!path || !baseMesh) return;
  path->onTriggerUpdate.Add(this, &MeshFollowPath::UpdateMesh);
  Build();
}

void MeshFollowPath::UpdateMesh() {
  // Several changes before the pending call lead to a single Build.
  if (!IsCallPending()) CallAfter(0, {this, &MeshFollowPath::Build});
}

void MeshFollowPath::Build() {
  MeasurePath();
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  // With a temporal interval of 0.3 the copies begin at 0, 0.3, 0.6 and 0.9; the last one reaches
  // to 1.2, and AddCopy holds what lies beyond the end at the end.
  for (float time = 0; time < MAX_CLAMPED_VALUE;) {
    const float next = GetNextTime(time);
    AddCopy(*mesh, time, next);
    time = next;
  }
  mesh->RecalculateBounds();
  Get<MeshRenderer>()->SetSharedMesh(mesh);
}

// --- Lengths

void MeshFollowPath::MeasurePath() {
  static constexpr int kSamples = 20;  // a segment
  const int count = path->NodeCount() * kSamples;
  lengths_.clear();
  float length = 0;
  Vector3 last = path->GetPoint(0);
  for (int i = 0; i <= count; ++i) {
    const float time = std::min(static_cast<float>(i) / static_cast<float>(count), MAX_CLAMPED_VALUE);
    const Vector3 point = path->GetPoint(time);
    length += Distance(last, point);
    lengths_.push_back({time, length});
    last = point;
  }
  // Until here share held the length so far. The path must have some length to divide by.
  for (Length& sample : lengths_) sample.share /= length;
}

float MeshFollowPath::ShareAt(float time) const {
  const auto after = std::find_if(lengths_.begin(), lengths_.end(),
                                  [time](const Length& sample) { return sample.time > time; });
  // Time must be 0 or more: the first sample is at 0, so there is one before it. The last sample's
  // own time has none after it and gives 1.
  if (after == lengths_.end()) return 1;
  const Length& before = *std::prev(after);
  return Lerp(before.share, after->share, InverseLerp(before.time, after->time, time));
}

// The lower limits make each step greater than zero; without them Build might never end.
float MeshFollowPath::GetNextTime(float time) const {
  if (distributionMode == MeshDistributionMode::TemporalDistributed)
    return time + Clamp(temporalInterval, 0.001f, 1.0f);
  const float wanted = Clamp(spatialInterval, 0.001f, 10.0f);
  Vector3 last = path->GetPoint(time);
  for (float length = 0; length < wanted && time <= 1;) {
    time += 0.001f;
    const Vector3 point = path->GetPoint(time);
    length += Distance(last, point);
    last = point;
  }
  return time;
}

// --- One copy

// The texture runs around the mesh in four bands. Which one a vertex belongs to, its own place in the texture
// says; where it lies in the band, its x or y.
static float ComputeUVY(const Vector3& vertex, Vector2 uv, const Bounds& bounds) {
  struct UVRemap {
    Vector2 referencePoint;
    float startOffset, endOffset;
    bool alongY;
  };
  // Together the bands cover 0 to 1. With uv (0.1, 0.5) the first is nearest, and a vertex halfway
  // up gets 0.125.
  static constexpr UVRemap kBands[] = {{{0, 0.5f}, 0.25f, 0, true},
                                       {{0.5f, 1}, 0.75f, 1, false},
                                       {{1, 0.5f}, 0.5f, 0.75f, true},
                                       {{0.5f, 0.5f}, 0.5f, 0.25f, false}};
  const UVRemap& band =
      *std::min_element(std::begin(kBands), std::end(kBands), [uv](const UVRemap& a, const UVRemap& b) {
        return Distance(a.referencePoint, uv) < Distance(b.referencePoint, uv);
      });
  const Vector3 low = bounds.Min(), high = bounds.Max();
  const float share =
      band.alongY ? InverseLerp(low.y, high.y, vertex.y) : InverseLerp(low.x, high.x, vertex.x);
  return Lerp(band.startOffset, band.endOffset, share);
}

void MeshFollowPath::AddCopy(Mesh& mesh, float from, float to) const {
  const SceneObject& own = Owner();
  const Bounds bounds = baseMesh->BoundsOfPositions();
  // Taken before vertices are added: the corners count from 0 within baseMesh and are shifted by
  // this much.
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  for (size_t i = 0; i < baseMesh->positions.size(); ++i) {
    const Vector3& vertex = baseMesh->positions[i];
    // The base mesh's z runs along the path, its lowest at `from` and its highest at `to`; x and y
    // make the cross-section.
    const float time =
        std::min(Lerp(from, to, InverseLerp(bounds.Min().z, bounds.Max().z, vertex.z)), MAX_CLAMPED_VALUE);
    const Quaternion turn = Quaternion::LookRotation(path->GetDirection(time, true));
    const Vector3 place = path->GetPoint(time) + turn * Vector3(vertex.x * scale.x, vertex.y * scale.y);
    mesh.positions.push_back(own.InverseTransformPoint(place + offset));
    if (!baseMesh->normals.empty())
      mesh.normals.push_back(own.InverseTransformDirection(turn * baseMesh->normals[i]));
    // (1, 1) is equally near to the second and the third band; the earlier one wins, so x decides.
    const Vector2 uv = baseMesh->uv.empty() ? Vector2(1, 1) : baseMesh->uv[i];
    mesh.uv.push_back({ShareAt(time), ComputeUVY(vertex, uv, bounds)});
  }
  mesh.colors.insert(mesh.colors.end(), baseMesh->colors.begin(), baseMesh->colors.end());
  // All triangle lists of baseMesh are joined in the first one.
  for (const std::vector<uint32_t>& corners : baseMesh->triangles)
    for (const uint32_t corner : corners) mesh.triangles[0].push_back(first + corner);
}

}  // namespace Toolkit
