/*
 * Finds out which copies of a picture a draw can need, so that a software GPU isn't sent more.
 * Send asks CopiesFor, which puts the triangles on the screen and has DensityOf measure how many
 * picture pixels fall on one of the screen. Whenever that can't be told from mesh and shader, the
 * answer is a default Copies: the full picture and all below it.
 */
#include "engine/render/PictureScale.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/render/Gpu.h"
#include "engine/render/SentCopies.h"
#include "engine/render/ShaderSource.h"

namespace engine {

namespace {

constexpr int kMostCorners = 3 * 64;  // what has more is seldom a flat picture

// Whether a stage reads the picture only where the mesh says, or beside it.
bool ReadsPlainly(std::string_view text) {
  // Accepts "texture(_MainTex, uv)" and "texture(_MainTex, uv + ...", as a constant shift doesn't
  // change the scale. Any other mention, such as _MainTex_ST or uv * 2, makes the answer no.
  constexpr std::string_view kName = "_MainTex", kBefore = "texture(", kAfter = ", uv";
  for (size_t at = text.find(kName); at != text.npos; at = text.find(kName, at + 1)) {
    const std::string_view before = text.substr(0, at), after = text.substr(at + kName.size());
    if (!before.ends_with(kBefore) || !after.starts_with(kAfter)) return false;
    const std::string_view next = after.substr(kAfter.size(), 3);
    if (!next.starts_with(')') && next != " + ") return false;
  }
  return true;
}

bool ReadsPlainly(const Shader& shader) {
  // Judged once for each shader and kept until the program ends; one pass that fails settles it.
  // Vertex code that mentions uv or position could move the corners away from what the mesh says.
  static auto& known = *new std::unordered_map<int32_t, bool>;
  const auto [found, isNew] = known.try_emplace(shader.InstanceId(), true);
  for (int i = 0; isNew && i < shader.PassCount(); ++i) {
    const ShaderPass& pass = shader.Pass(i);
    found->second = found->second && ReadsPlainly(pass.fragment.text) && ReadsPlainly(pass.functions.text) &&
                    !Mentions(pass.vertex.text, "uv") && !Mentions(pass.vertex.text, "position");
  }
  return found->second;
}

// Pixels of the picture in one of the screen, along the way on which there are most: at least, and at most.
struct Density {
  float least, most;
};
Density DensityOf(const Vector2* places, const Vector2* uv) {
  const Vector2 e = places[1] - places[0], f = places[2] - places[0], a = uv[1] - uv[0], b = uv[2] - uv[0];
  const float area = e.x * f.y - e.y * f.x;
  // These values leave both the minimum and the maximum of the caller as they are.
  if (std::fabs(area) < 1e-4f) return {1e9f, 0};  // nothing of it is seen
  // How far uv moves for one screen pixel to the right and one up. If 100 pixels show 400 of the
  // picture both ways, right is (4, 0) and up is (0, 4).
  const Vector2 right = (a * f.y - b * e.y) / area, up = (b * e.x - a * f.x) / area;
  return {std::max({std::fabs(right.x), std::fabs(right.y), std::fabs(up.x), std::fabs(up.y)}),
          std::max(right.Length(), up.Length())};
}

}  // namespace

// Only a reference to the viewpoint is kept, so it has to outlive this object; its matrices are
// multiplied once, here.
PictureScale::PictureScale(const Viewpoint& at) : at_(at), toClip_(at.projection * at.view) {}

PictureScale::Copies PictureScale::CopiesFor(const DrawItem& item) const {
  const Mesh& mesh = *item.mesh;
  const std::vector<uint32_t>& corners = mesh.triangles[item.submesh];
  static const PropertyId part = PropertyOf("_MainTex_ST");
  if (mesh.CornerCount(item.submesh) > kMostCorners || mesh.uv.size() != mesh.positions.size() ||
      at_.replacement || mesh.topology != Mesh::Topology::kTriangles || FindValue(item, part) ||
      !ReadsPlainly(*item.material->GetShader()))
    return {};
  const Matrix4 m = toClip_ * item.matrix;
  const Vector2 size(static_cast<float>(item.texture->Width()), static_cast<float>(item.texture->Height()));
  const Vector2 half = at_.viewport.Size() / 2;
  float least = 1e9f, most = 0, firstDepth = 0;
  for (size_t i = 0; i + 2 < corners.size(); i += 3) {
    Vector2 places[3], uv[3];
    for (int j = 0; j < 3; ++j) {
      const uint32_t corner = corners[i + j];
      if (corner >= mesh.positions.size()) return {};
      const Vector3& p = mesh.positions[corner];
      const float depth = m.At(3, 0) * p.x + m.At(3, 1) * p.y + m.At(3, 2) * p.z + m.At(3, 3);
      if (i + j == 0) firstDepth = depth;
      // With the same depth at all corners the scale is the same all over a triangle, so three
      // corners are enough to know it.
      if (depth <= 0 || std::fabs(depth - firstDepth) > 1e-4f * firstDepth) return {};  // seen at an angle
      const Vector3 clip = m.Project(p);
      places[j] = {clip.x * half.x, clip.y * half.y};
      uv[j] = mesh.uv[corner] * size;
    }
    const Density density = DensityOf(places, uv);
    least = std::min(least, density.least);
    most = std::max(most, density.most);
  }
  // Shaders ask for the next larger copy, and for smooth changes between two for one more.
  const bool isSmooth = item.texture->Filter() == FilterMode::kTrilinear;
  // A density of 3 has the logarithm 1.58: copy 1 is the largest, and 1.60 doesn't reach 2, so no
  // smaller one is needed. With smooth changes 2.10 does reach it. The 0.02 leaves room for
  // rounding.
  const int largest = std::max(0, FloorToInt(std::log2(least) - (isSmooth ? 0.52f : 0.02f)));
  return {largest, std::log2(std::max(most, 1.0f)) + (isSmooth ? 0.52f : 0.02f) >= largest + 1};
}

void PictureScale::Send(const DrawItem& item) const {
  if (GpuIsSoftware() && item.texture->IsFromFile()) {
    const Copies copies = CopiesFor(item);
    SentCopies::Want(*item.texture, copies.largest, copies.andSmaller);
  }
  item.texture->GpuTexture();
}

}  // namespace engine
