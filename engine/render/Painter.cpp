/*
 * Turns lists of draw items into GL calls. Clear() and Draw() hand their work to ScreenPicture
 * when it keeps that viewpoint, and otherwise do it at once through ClearNow() and DrawNow(). For
 * a list, a ListPainter first gathers the items into runs, putting small meshes that follow each
 * other and look the same into one shared buffer; then it uploads that buffer and draws the runs
 * pass by pass. It remembers the program, properties, textures and fixed state it set last, to
 * leave out calls that would change nothing.
 */
#include "engine/render/Painter.h"

#include <algorithm>
#include <cstddef>
#include <optional>
#include <utility>

#include "engine/core/Time.h"
#include "engine/render/Display.h"
#include "engine/render/HiddenParts.h"
#include "engine/render/PictureScale.h"
#include "engine/render/ScreenPicture.h"
#include "engine/render/SentCopies.h"
#include "engine/render/ShaderSource.h"
#include "engine/render/VertexLayout.h"

namespace engine {

namespace {

// Only ever grows, so the calls of one frame are the difference between two readings.
int calls = 0;

// Stands in where a texture isn't set; any name but black and clear gives white. The references
// are never deleted, so no destructor runs for them when the program ends.
Ref<Texture> PlainTexture(const std::string& name) {
  static auto make = [](Color32 color) -> Ref<Texture>& {
    return *new Ref<Texture>(MakeAsset<Texture>(1, 1, color));
  };
  static Ref<Texture>&white = make({255, 255, 255}), &black = make({0, 0, 0}), &clear = make({0, 0, 0, 0});
  return name == "black" ? black : name == "clear" ? clear : white;
}

// --- Fixed state: only what differs from the last draw is sent.

struct FixedState {
  // Source 1 and target 0 are GL_ONE and GL_ZERO, which is the same as no blending.
  int blendSource = 1, blendTarget = 0, cull = 0, mirrored = 0, depthTest = 0, depthWrite = 1, color = 1;
  int stencilValue = 0, stencilTest = 0, stencilResult = 0;
  // Left, bottom, width and height in pixels; a width and height of 0 mean no clipping.
  int clip[4] = {0, 0, 0, 0};
};

// Numbers outside the table take its nearest end. 5 and 10 give ordinary transparency,
// GL_SRC_ALPHA and GL_ONE_MINUS_SRC_ALPHA.
GLenum BlendFactor(int factor) {
  static constexpr GLenum factors[] = {GL_ZERO,
                                       GL_ONE,
                                       GL_DST_COLOR,
                                       GL_SRC_COLOR,
                                       GL_ONE_MINUS_DST_COLOR,
                                       GL_SRC_ALPHA,
                                       GL_ONE_MINUS_SRC_COLOR,
                                       GL_DST_ALPHA,
                                       GL_ONE_MINUS_DST_ALPHA,
                                       GL_SRC_ALPHA_SATURATE,
                                       GL_ONE_MINUS_SRC_ALPHA};
  return factors[Clamp(factor, 0, 10)];
}
// GL numbers its eight comparisons in a row, so 1 is GL_NEVER, 4 is GL_LEQUAL and 8 is GL_ALWAYS.
// 0 gives GL_NEVER too, which has no effect because Send() switches the test off then.
GLenum Test(int test) { return GL_NEVER + Clamp(test, 1, 8) - 1; }
GLenum StencilResult(int result) {
  static constexpr GLenum results[] = {GL_KEEP, GL_ZERO, GL_REPLACE, GL_INCR, GL_DECR, GL_INVERT};
  return results[Clamp(result, 0, 5)];
}
void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

// With all set, old is disregarded: it says nothing reliable about what GL has at that moment.
void Send(const FixedState& s, const FixedState& old, bool all) {
  if (all || s.blendSource != old.blendSource || s.blendTarget != old.blendTarget) {
    Switch(GL_BLEND, s.blendSource != 1 || s.blendTarget != 0);
    // What is drawn over something must not make it more transparent.
    GLenum source = BlendFactor(s.blendSource), target = BlendFactor(s.blendTarget);
    // Half transparent over opaque gives an alpha of 0.5 * 1 + 1 * 0.5 = 1; with GL_SRC_ALPHA for
    // alpha, too, it would be 0.75.
    glBlendFuncSeparate(source, target, source == GL_SRC_ALPHA ? GL_ONE : source, target);
  }
  if (all || s.cull != old.cull || s.mirrored != old.mirrored) {
    Switch(GL_CULL_FACE, s.cull != 0);
    glCullFace(s.cull == 1 ? GL_FRONT : GL_BACK);
    // Mirroring turns the order of a triangle's corners round as seen, so the other order then
    // marks the front.
    glFrontFace(s.mirrored ? GL_CCW : GL_CW);
  }
  if (all || s.depthTest != old.depthTest) {
    Switch(GL_DEPTH_TEST, s.depthTest != 0);
    glDepthFunc(Test(s.depthTest));
  }
  if (all || s.depthWrite != old.depthWrite) glDepthMask(s.depthWrite != 0);
  if (all || s.color != old.color) glColorMask(s.color, s.color, s.color, s.color);
  if (all || s.stencilValue != old.stencilValue || s.stencilTest != old.stencilTest ||
      s.stencilResult != old.stencilResult) {
    Switch(GL_STENCIL_TEST, s.stencilTest != 0);
    glStencilFunc(Test(s.stencilTest), s.stencilValue, 0xff);
    // The stencil changes only where both the stencil and the depth test pass.
    glStencilOp(GL_KEEP, GL_KEEP, StencilResult(s.stencilResult));
  }
  if (all || !std::equal(s.clip, s.clip + 4, old.clip)) {
    // If just one of the two sizes is above 0, the test stays on with an empty rectangle and
    // nothing is drawn. Negative sizes would be an error in GL, hence the max.
    Switch(GL_SCISSOR_TEST, s.clip[2] > 0 || s.clip[3] > 0);
    glScissor(s.clip[0], s.clip[1], std::max(0, s.clip[2]), std::max(0, s.clip[3]));
  }
}

// --- Many small meshes in one buffer

struct Run {
  // Points into the list given to Draw(), which must stay as it is until the runs are drawn.
  const DrawItem* item;  // the first; the others look the same
  bool joined;
  // For joined runs only: a range of the joined index buffer, counted in indices, not bytes.
  uint32_t firstIndex, indexCount;
  bool whole;
  std::vector<TileArea> parts;  // the only ones to draw, when it isn't whole
};

// Collects many meshes with their items' matrices and colours already worked into the vertices, so
// that one call can draw them all. Add() fills the lists, Upload() sends them once, and Bind()
// comes before each joined draw.
class JoinedBuffer {
 public:
  std::vector<JoinedVertex> vertices;
  std::vector<uint32_t> indices;

  void Add(const DrawItem& item) {
    const Mesh& mesh = *item.mesh;
    const Matrix4& m = item.matrix;
    size_t count = mesh.positions.size();
    uint32_t start = static_cast<uint32_t>(vertices.size());
    vertices.resize(start + count);
    JoinedVertex* to = vertices.data() + start;  // there may be none
    // A list whose length differs from that of the positions is ignored and replaced by a default,
    // so the loop can't read past its end.
    bool normals = mesh.normals.size() == count, uv = mesh.uv.size() == count, uv2 = mesh.uv2.size() == count;
    bool colors = mesh.colors.size() == count, tinted = !(item.color == Color::White());
    Color32 color = item.color;
    for (size_t i = 0; i < count; ++i) {
      to[i].position = m.Point(mesh.positions[i]);
      to[i].normal = m.Direction(normals ? mesh.normals[i] : Vector3(0, 0, -1));
      to[i].uv = uv ? mesh.uv[i] : Vector2();
      to[i].uv2 = uv2 ? mesh.uv2[i] : Vector2();
      to[i].color = !colors ? color : tinted ? Color32(Color(mesh.colors[i]) * item.color) : mesh.colors[i];
    }
    // Mirrored ones are turned round, so that their front stays in front.
    bool mirrored = m.Determinant3() < 0;
    const std::vector<uint32_t>& list = mesh.triangles[item.submesh];
    // Leftover indices that make no full triangle are dropped: 7 of them give two triangles.
    for (size_t i = 0; i + 2 < list.size(); i += 3) {
      uint32_t a = list[i], b = list[i + 1], c = list[i + 2];
      // Such an index would reach into the vertices of the next mesh, or beyond the buffer.
      if (a >= count || b >= count || c >= count) continue;
      if (mirrored) std::swap(b, c);
      indices.push_back(start + a);
      indices.push_back(start + b);
      indices.push_back(start + c);
    }
  }

  void Upload() {
    if (context_ != GpuContext()) Make();
    // The vertex array remembers its index buffer, but not what is bound to GL_ARRAY_BUFFER, so
    // that needs a call of its own.
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    FillBuffer(GL_ARRAY_BUFFER, capacity_[0], vertices.data(), vertices.size() * sizeof(JoinedVertex));
    FillBuffer(GL_ELEMENT_ARRAY_BUFFER, capacity_[1], indices.data(), indices.size() * sizeof(uint32_t));
  }
  void Bind() const {
    glBindVertexArray(array_);
    // Joined vertices have no tangents, so this constant is used for each. It belongs to the
    // context and not to the vertex array, so it is set at every binding.
    glVertexAttrib4f(kSlotTangent, 1, 0, 0, 1);
  }

 private:
  void Make() {
    context_ = GpuContext();
    // The new buffers have no storage yet, whatever the old context's had.
    capacity_[0] = capacity_[1] = 0;
    glGenVertexArrays(1, &array_);
    glGenBuffers(2, buffers_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    auto slot = [](VertexSlot slot, int components, GLenum type, size_t offset) {
      glEnableVertexAttribArray(slot);
      // Bytes are scaled, so that 255 arrives in the shader as 1; floats arrive as they are.
      glVertexAttribPointer(slot, components, type, type == GL_UNSIGNED_BYTE, sizeof(JoinedVertex),
                            reinterpret_cast<const void*>(offset));
    };
    slot(kSlotPosition, 3, GL_FLOAT, offsetof(JoinedVertex, position));
    slot(kSlotNormal, 3, GL_FLOAT, offsetof(JoinedVertex, normal));
    slot(kSlotUv, 2, GL_FLOAT, offsetof(JoinedVertex, uv));
    slot(kSlotUv2, 2, GL_FLOAT, offsetof(JoinedVertex, uv2));
    slot(kSlotColor, 4, GL_UNSIGNED_BYTE, offsetof(JoinedVertex, color));
  }
  GLuint array_ = 0, buffers_[2] = {0, 0};
  size_t capacity_[2] = {0, 0};
  int context_ = 0;
};

// A joined item's colour is stored in vertex bytes, which can't hold a brightness of 1.5, for
// example. Items that fail this are drawn on their own, with their colour as a uniform.
bool InBytes(const Color& c) {
  auto in = [](float v) { return v >= 0 && v <= 1; };
  return in(c.r) && in(c.g) && in(c.b) && in(c.a);
}

// A state is either a fixed number or names a property. Then the value found for the item wins
// over the shader's default, and 0 is used when there is neither.
int StateOf(const ShaderState& state, const DrawItem& item, const Shader& shader) {
  if (state.property < 0) return state.value;
  if (const PropertyValue* set = FindValue(item, state.property)) return RoundToInt(set->vector.x);
  const ShaderProperty* property = shader.FindProperty(state.property);
  return property ? RoundToInt(property->value.x) : 0;
}

bool IsWhole(const Rect& viewport, const RenderTexture& target) {
  return viewport.x <= 0 && viewport.y <= 0 && viewport.XMax() >= static_cast<float>(target.Width()) &&
         viewport.YMax() >= static_cast<float>(target.Height());
}

// Without a graphics processor, what is drawn waits in the app's own memory until others have put it into pixels.
// So that it doesn't become much, the last but one portion must be done before the next begins.
void WaitForPixels(size_t corners) {
  constexpr size_t kPortion = 60000;
  static size_t waiting = 0;
  static GLsync last = nullptr;
  static int context = 0;
  // With draws of 25000 corners, the third one reaches 75000, sets a fence and starts again from
  // 0.
  waiting += corners;
  if (waiting < kPortion) return;
  waiting = 0;
  // A fence from another context can be neither waited for nor deleted in this one, so it is
  // forgotten.
  if (std::exchange(context, GpuContext()) != GpuContext()) last = nullptr;
  GLsync now = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
  // Waits a second at most, then goes on even if the portion isn't done.
  if (last) glClientWaitSync(last, 0, 1'000'000'000);
  // Sends the new fence on its way; the later wait for it doesn't flush by itself.
  glFlush();
  if (last) glDeleteSync(last);
  last = now;
}

// --- One pass over a list

class ListPainter {
 public:
  // With a turn, only what goes into its tiles; the list's first draw is that one of the whole picture.
  explicit ListPainter(const Viewpoint& at, const TileTurn* turn = nullptr, uint32_t firstDraw = 0)
      : at_(at), turn_(turn), firstDraw_(firstDraw) {
    // The inverse of the view leads from the eye's space to the world, so its translation is where
    // the eye is.
    eye_ = at.view.Inverse().Translation();
    // A view turns z round once; more mirroring than that swaps front and back.
    mirrored_ = at.view.Determinant3() * at.projection.At(0, 0) * at.projection.At(1, 1) > 0;
  }

  void Draw(const std::vector<DrawItem>& items) {
    // This also fills the joined buffer, so it has to come before the upload, and the upload
    // before the first run.
    std::vector<Run> runs = FindRuns(items);
    glBindFramebuffer(GL_FRAMEBUFFER, at_.inWindow ? 0 : at_.target->Framebuffer());
    glViewport(RoundToInt(at_.viewport.x), RoundToInt(at_.viewport.y), RoundToInt(at_.viewport.width),
               RoundToInt(at_.viewport.height));
    if (!joined_.indices.empty()) joined_.Upload();
    for (const Run& run : runs) DrawRun(run);
    // Otherwise an index buffer bound later by other code would become part of the last mesh's
    // array.
    glBindVertexArray(0);
  }

 private:
  const Shader& ShaderOf(const DrawItem& item) const {
    return at_.replacement && !item.keepsShader ? *at_.replacement : *item.material->GetShader();
  }

  bool Joins(const DrawItem& item) const {
    return item.mesh->VertexCount() <= kLargestJoined && item.mesh->topology == Mesh::Topology::kTriangles &&
           ShaderOf(item).CanJoin() && InBytes(item.color);
  }

  // Matrix and colour may differ, because JoinedBuffer::Add() has put them into the vertices.
  static bool LookSame(const DrawItem& a, const DrawItem& b) {
    return a.material == b.material && a.texture == b.texture && a.block == b.block && a.pass == b.pass &&
           a.clip == b.clip;
  }

  // An item can only join the run directly before it, so the list's painting order is kept. If
  // small meshes look like A, A, B, A, three runs come out.
  std::vector<Run> FindRuns(const std::vector<DrawItem>& items) {
    joined_.vertices.clear();
    joined_.indices.clear();
    std::vector<Run> runs;
    std::optional<HiddenParts> hidden;
    if (Painter::skipHidden == Painter::SkipHidden::kWhereItPays && GpuIsSoftware() && !at_.replacement &&
        (!turn_ || IsWhole(at_.viewport, *at_.target)))
      hidden.emplace(items, at_, turn_, firstDraw_);
    const PictureScale scale(at_);
    for (size_t i = 0; i < items.size(); ++i) {
      const DrawItem& item = items[i];
      if (hidden && hidden->IsHidden(i)) continue;
      if (item.texture && !turn_) scale.Send(item);
      bool whole = true, joins = Joins(item);
      std::vector<TileArea> parts;
      if (turn_ && !(joins && hidden && hidden->IsCut(i))) {
        // The turn numbers draws through the whole picture: the third item of a list that starts
        // at 40 is draw 42.
        parts = turn_->PartsOf(firstDraw_ + static_cast<uint32_t>(i), whole);
        if (parts.empty()) continue;
      }
      if (!joins) {
        runs.push_back({&item, false, 0, 0, whole, std::move(parts)});
        continue;
      }
      uint32_t first = static_cast<uint32_t>(joined_.indices.size());
      // Tile areas apply to a run as a whole, so items may only share one when they are drawn in
      // the same areas.
      if (runs.empty() || !runs.back().joined || !LookSame(*runs.back().item, item) ||
          runs.back().whole != whole || (!whole && runs.back().parts != parts))
        runs.push_back({&item, true, first, 0, whole, std::move(parts)});
      size_t start = joined_.indices.size();
      joined_.Add(item);
      if (hidden && !hidden->IsWhole(i)) hidden->Cut(i, joined_.vertices, joined_.indices, start);
      // Measured after Cut(), which works on the same index list, so that the count fits what is
      // in it.
      runs.back().indexCount = static_cast<uint32_t>(joined_.indices.size()) - runs.back().firstIndex;
    }
    return runs;
  }

  void DrawRun(const Run& run) {
    const DrawItem& item = *run.item;
    const Shader& shader = ShaderOf(item);
    // A negative pass stands for all of the shader's passes. A number picks one, and nothing is
    // drawn if the shader has no such pass.
    int first = item.pass < 0 ? 0 : item.pass, end = item.pass < 0 ? shader.PassCount() : item.pass + 1;
    for (int pass = first; pass < std::min(end, shader.PassCount()); ++pass) {
      const ShaderProgram* program = shader.Program(pass, item.material->Keywords());
      if (!program) continue;
      // Uniforms go to the program in use, so this comes before the properties and the place.
      UseProgram(*program);
      SetProperties(*program, item);
      if (run.joined) {
        static const Matrix4 identity;
        // Place and colour are already in the vertices and would otherwise be applied twice.
        SetPlace(*program, identity, Color::White());
        joined_.Bind();
      } else {
        SetPlace(*program, item.matrix, item.color);
        item.mesh->Bind();
      }
      const FixedState state = StateOf(shader.Pass(pass), item, run.joined);
      if (run.whole) DrawPart(run, state);
      // Each area starts from the run's own state again, as Cut() narrows the clip of its copy.
      for (size_t i = 0; i < run.parts.size() && !run.whole; ++i)
        if (FixedState part = state; Cut(part, run.parts[i])) DrawPart(run, part);
    }
  }

  void DrawPart(const Run& run, const FixedState& state) {
    Set(state);
    const DrawItem& item = *run.item;
    // Indexed by Mesh::Topology, so the order must be the same as there.
    static constexpr GLenum modes[] = {GL_TRIANGLES, GL_LINES, GL_POINTS};
    // The joined buffer has 32-bit indices throughout. For a mesh's own buffer the vertex count
    // decides, and this must agree with how that buffer was filled.
    if (run.joined)
      Call(GL_TRIANGLES, run.indexCount, run.firstIndex);
    else
      Call(modes[static_cast<int>(item.mesh->topology)], item.mesh->CornerCount(item.submesh),
           item.mesh->FirstIndex(item.submesh), item.mesh->VertexCount() < kLongCorners);
  }

  // False when nothing is left.
  static bool Cut(FixedState& state, const TileArea& part) {
    // Narrows the clip to the area, in pixels. A clip of 10, 0, 100, 50 and an area from 64, 0 to
    // 128, 64 leave 64, 0, 46, 50. Without a clip the area itself becomes the clip.
    constexpr int kTile = TileTurn::kTile;
    int *clip = state.clip, left = part.left * kTile, bottom = part.bottom * kTile;
    int right = part.right * kTile, top = part.top * kTile;
    if (clip[2] > 0 || clip[3] > 0) {
      left = std::max(left, clip[0]);
      bottom = std::max(bottom, clip[1]);
      right = std::min(right, clip[0] + clip[2]);
      top = std::min(top, clip[1] + clip[3]);
    }
    clip[0] = left;
    clip[1] = bottom;
    clip[2] = right - left;
    clip[3] = top - bottom;
    return clip[2] > 0 && clip[3] > 0;
  }

  static void Call(GLenum mode, size_t count, size_t first, bool isShort = false) {
    // A joined run can be empty, for instance when all its triangles had indices out of range.
    if (count == 0) return;
    // GL wants an offset in bytes: index 300 is at 600 with short indices and at 1200 with long
    // ones.
    glDrawElements(mode, static_cast<GLsizei>(count), isShort ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * (isShort ? sizeof(uint16_t) : sizeof(uint32_t))));
    ++calls;
    if (GpuIsSoftware()) WaitForPixels(count);
  }

  void UseProgram(const ShaderProgram& program) {
    if (program_ == &program) return;
    program_ = &program;
    // Each program has its own uniforms, so the properties sent to the last one don't count for
    // this one.
    look_ = nullptr;
    glUseProgram(program.name.name);
    glUniformMatrix4fv(program.view, 1, GL_FALSE, at_.view.m);
    glUniformMatrix4fv(program.projection, 1, GL_FALSE, at_.projection.m);
    glUniform3f(program.eye, eye_.x, eye_.y, eye_.z);
    glUniform2f(program.time, static_cast<float>(Time::Now()), Time::DeltaTime());
    float width = static_cast<float>(at_.target->Width()), height = static_cast<float>(at_.target->Height());
    glUniform4f(program.target, width, height, 1 / width, 1 / height);
  }

  static void SetPlace(const ShaderProgram& program, const Matrix4& matrix, const Color& color) {
    glUniformMatrix4fv(program.object, 1, GL_FALSE, matrix.m);
    glUniform4f(program.itemColor, color.r, color.g, color.b, color.a);
  }

  void SetProperties(const ShaderProgram& program, const DrawItem& item) {
    if (look_ && look_->material == item.material && look_->block == item.block &&
        look_->texture == item.texture)
      return;
    look_ = &item;
    static const PropertyId mainTexture = PropertyOf("_MainTex");
    for (const ShaderProgram::Uniform& uniform : program.uniforms) {
      const PropertyValue* value = FindValue(item, uniform.id);
      if (uniform.kind == ShaderProperty::Kind::kTexture) {
        // The item's own texture takes the place of _MainTex only, and goes before a value from
        // its block or material.
        const bool isItems = uniform.id == mainTexture && item.texture;
        const Texture* texture = isItems ? item.texture.Get() : value ? value->texture.Get() : nullptr;
        if (!texture) texture = PlainTexture(uniform.property->texture).Get();
        if (!isItems) SentCopies::Want(*texture, 0, uniform.readsSmaller);
        BindTexture(uniform.unit, texture->GpuTexture());
      } else {
        SetUniform(uniform, value);
      }
    }
  }

  static void SetUniform(const ShaderProgram::Uniform& uniform, const PropertyValue* value) {
    using Kind = ShaderProperty::Kind;
    const Vector4& v = value ? value->vector : uniform.property->value;
    switch (uniform.kind) {
      case Kind::kFloat:
        glUniform1f(uniform.location, v.x);
        break;
      case Kind::kMatrix: {
        static const Matrix4 identity;
        // The four vectors lie one after the other, so the address of the first leads to all 16
        // numbers. With any other count the identity is sent.
        bool whole = value && value->vectors.size() == 4;
        glUniformMatrix4fv(uniform.location, 1, GL_FALSE, whole ? &value->vectors[0].x : identity.m);
        break;
      }
      case Kind::kVectors: {
        // The array is sent at full length, so that elements the value lacks don't keep the
        // numbers of an earlier item.
        std::vector<Vector4> all(uniform.count);
        if (value)
          std::copy_n(value->vectors.begin(), std::min(all.size(), value->vectors.size()), all.begin());
        glUniform4fv(uniform.location, uniform.count, &all[0].x);
        break;
      }
      default:
        glUniform4f(uniform.location, v.x, v.y, v.z, v.w);
        break;
    }
  }

  void BindTexture(int unit, GLuint name) {
    // Units from 8 on aren't remembered and are bound each time.
    if (unit < 8 && textures_[unit] == name) return;
    if (unit < 8) textures_[unit] = name;
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, name);
  }

  FixedState StateOf(const ShaderPass& pass, const DrawItem& item, bool joined) const {
    // Without engine:: the name would mean this member function, which hides the free one.
    auto value = [&](const ShaderState& state) { return engine::StateOf(state, item, ShaderOf(item)); };
    FixedState s;
    s.blendSource = value(pass.blendSource);
    s.blendTarget = value(pass.blendTarget);
    s.cull = value(pass.cull);
    // Two mirrorings cancel each other out, hence the comparison. In joined runs Add() has already
    // turned mirrored triangles, so only the viewpoint counts.
    s.mirrored = mirrored_ != (!joined && item.matrix.Determinant3() < 0);
    s.depthTest = value(pass.depthTest);
    s.depthWrite = value(pass.depthWrite);
    s.color = pass.writesColor;
    s.stencilValue = value(pass.stencilValue);
    s.stencilTest = value(pass.stencilTest);
    s.stencilResult = value(pass.stencilResult);
    if (item.clip.width != 0 || item.clip.height != 0) {
      // The edges are rounded, not the size, so that neighbouring clips meet without a gap: an x
      // of 10.4 and a width of 5.3 reach from 10 to 16, which makes 6.
      s.clip[0] = RoundToInt(item.clip.x);
      s.clip[1] = RoundToInt(item.clip.y);
      s.clip[2] = RoundToInt(item.clip.XMax()) - s.clip[0];
      s.clip[3] = RoundToInt(item.clip.YMax()) - s.clip[1];
    }
    return s;
  }

  void Set(const FixedState& s) {
    if ((s.depthTest && s.depthWrite) || s.stencilTest) at_.target->NeedDepth();
    // If others have changed GL's state since the last call, comparing with state_ would leave out
    // calls that are needed, so all of it is sent.
    Send(s, state_, stateFrom_ != GpuDisturbances());
    state_ = s;
    stateFrom_ = GpuDisturbances();
  }

  const Viewpoint& at_;
  const TileTurn* turn_;
  uint32_t firstDraw_;
  Vector3 eye_;
  bool mirrored_ = false;
  // Shared by all painters, so its memory serves again from list to list. One Draw() must finish
  // before the next begins, as FindRuns() empties it.
  static inline JoinedBuffer joined_;
  const ShaderProgram* program_ = nullptr;
  const DrawItem* look_ = nullptr;
  FixedState state_;
  int stateFrom_ = -1;
  GLuint textures_[8] = {0, 0, 0, 0, 0, 0, 0, 0};
};

}  // namespace

// The nearest value wins: the item's block, then its material, then the global ones. Null when
// none of them has it; the item must have a material.
const PropertyValue* FindValue(const DrawItem& item, PropertyId id) {
  const PropertyValue* value = item.block ? item.block->Find(id) : nullptr;
  if (!value) value = item.material->Properties().Find(id);
  return value ? value : GlobalProperties().Find(id);
}

// Applies the same condition as ListPainter::Set(), but to all of the shader's passes, even when
// the item names a single one.
bool NeedsDepth(const DrawItem& item, const Shader& shader) {
  for (int i = 0; i < shader.PassCount(); ++i) {
    const ShaderPass& pass = shader.Pass(i);
    auto value = [&](const ShaderState& state) { return StateOf(state, item, shader); };
    if (value(pass.stencilTest) || (value(pass.depthTest) && value(pass.depthWrite))) return true;
  }
  return false;
}

Viewpoint Viewpoint::Pixels(const RenderTexture& target) {
  constexpr float kRange = 10000;
  Viewpoint at;
  // Turns z round as other views do, so that ListPainter doesn't take the picture for mirrored.
  at.view.At(2, 2) = -1;
  float width = static_cast<float>(target.Width()), height = static_cast<float>(target.Height());
  at.projection = Matrix4::Ortho(0, width, 0, height, -kRange, kRange);
  at.target = &target;
  at.viewport = {0, 0, width, height};
  return at;
}

void Painter::ClearNow(const Viewpoint& at, const Color* color, const TileArea* part) {
  constexpr auto kTile = static_cast<float>(TileTurn::kTile);
  const Rect& view = at.viewport;
  float left = view.x, bottom = view.y, right = view.XMax(), top = view.YMax();
  if (part) {
    left = std::max(left, static_cast<float>(part->left) * kTile);
    bottom = std::max(bottom, static_cast<float>(part->bottom) * kTile);
    right = std::min(right, static_cast<float>(part->right) * kTile);
    top = std::min(top, static_cast<float>(part->top) * kTile);
  }
  if (right <= left || top <= bottom) return;
  glBindFramebuffer(GL_FRAMEBUFFER, at.target->Framebuffer());
  // The viewport doesn't limit glClear, but the scissor rectangle and the masks do, so they are
  // all set here, whatever the last draw left.
  Switch(GL_SCISSOR_TEST, part || !IsWhole(view, *at.target));
  glScissor(RoundToInt(left), RoundToInt(bottom), RoundToInt(right - left), RoundToInt(top - bottom));
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glDepthMask(GL_TRUE);
  glStencilMask(0xff);
  if (color) glClearColor(color->r, color->g, color->b, color->a);
  glClear((color ? GL_COLOR_BUFFER_BIT : 0) | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Painter::DrawNow(const Viewpoint& at, const std::vector<DrawItem>& items, const TileTurn* turn,
                      uint32_t firstDraw) {
  // A painter lives for one list only, so nothing it remembers about programs, textures or state
  // is carried over to the next.
  if (!items.empty()) ListPainter(at, turn, firstDraw).Draw(items);
}

void Painter::Clear(const Viewpoint& at, const Color* color) {
  if (!GpuContext() || !at.target) return;
  // The same question as in Draw(), so that a viewpoint's clears and lists go the same way.
  if (ScreenPicture::Keeps(at))
    ScreenPicture::Keep({at, true, color != nullptr, color ? *color : Color(), {}});
  else
    ClearNow(at, color);
}

void Painter::Draw(const Viewpoint& at, const DrawList& list) {
  if (!GpuContext() || !at.target || list.Items().empty()) return;
  if (ScreenPicture::Keeps(at))
    ScreenPicture::Keep({at, false, false, {}, list.Items()});
  else
    DrawNow(at, list.Items());
}

int Painter::CallCount() { return calls; }

}  // namespace engine
