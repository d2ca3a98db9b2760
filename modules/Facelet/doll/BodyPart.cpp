/*
 * Turns an outline into a round mesh and puts together the picture on its surface from three
 * layers: rows of paint, stamps that stay, and one movable print a hand. Edits go into paint_,
 * stamps_ and loose_; Changed tells skin_ which pixels are out of date, and skin_ gets its pixels
 * through Seen. Prints are placed by RadiusAt and length_, so MakeMesh has to run before the first
 * one. While stamps_ is empty skin_ is a single column, otherwise it has the full width: the two
 * must change together, as in MakeRoomForStamps and Wipe.
 */
#include "modules/Facelet/doll/BodyPart.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Renderer.h"
#include "modules/Facelet/game/Game.h"

using namespace engine;

namespace Facelet {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr int kSmall = 256;  // pixels of the skin of a doll that is seen from afar: it needs fewer corners

void BodyPart::Fields(FieldVisitor& f) {
  f("outline", outline), f("flat", flat), f("pixels", pixels), f("rows", rows), f("material", material);
}

void BodyPart::OnCreate() {
  // The mesh comes before the halving: a part set to 512 pixels keeps its finer shape even when
  // its skin shrinks to 256, which would count as small.
  MakeMesh();
  if (HasLittleMemory()) pixels /= 2;
  paint_.assign(static_cast<size_t>(rows), {255, 255, 255, 255});
  Get<MeshRenderer>()->SetSharedMaterial(material);
  MakeSkin(1);
}

// --- Its shape

void BodyPart::MakeMesh() {
  const int steps = pixels <= kSmall ? 2 : 4;
  // Where it ends at its axis it goes on to the other side: so it is round there.
  auto point = [this](int i) {
    int last = static_cast<int>(outline.size()) - 1, end = std::clamp(i, 0, last);
    Vector2 at = outline[static_cast<size_t>(end)];
    if (i == end || at.x > 0.05f) return at;
    // The neighbour is mirrored to a negative radius, so the curve crosses the axis level instead
    // of ending in a point. An end farther out than 0.05 simply repeats itself.
    Vector2 beside = outline[static_cast<size_t>(end ? last - 1 : 1)];
    return Vector2(-beside.x, beside.y);
  };
  // A Catmull-Rom curve, which goes through the outline's own points: at t = 0 the weights are 0,
  // 2, 0, 0, halved below. With four steps an outline of 5 points gives 16, and the last one is
  // added after the loop.
  for (int i = 0; i + 1 < static_cast<int>(outline.size()); ++i)
    for (int step = 0; step < steps; ++step) {
      float t = static_cast<float>(step) / static_cast<float>(steps), t2 = t * t, t3 = t2 * t;
      Vector2 smooth = point(i - 1) * (-t + 2 * t2 - t3) + point(i) * (2 - 5 * t2 + 3 * t3) +
                       point(i + 1) * (t + 4 * t2 - 3 * t3) + point(i + 2) * (t3 - t2);
      // Between points the curve can swing past the axis, and a negative radius would turn the
      // surface inside out.
      line_.push_back({std::max(0.f, smooth.x / 2), smooth.y / 2});
    }
  line_.push_back(outline.back());
  for (Vector2* end : {&line_.front(), &line_.back()})
    if (end->x < 0.02f) end->x = 0;  // closed
  // Distances are summed, then divided by the total: along_ runs from 0 to 1 and length_ keeps the
  // real size. The outline needs at least two different points, or the total would be 0.
  along_.push_back(0);
  for (size_t i = 1; i < line_.size(); ++i)
    along_.push_back(along_.back() + Distance(line_[i], line_[i - 1]));
  length_ = along_.back();
  for (float& share : along_) share /= length_;

  const Ref<Mesh> mesh = SharedMesh();
  Owner().GetOrAdd<MeshRenderer>()->SetSharedMesh(mesh);
  collider_ = Owner().GetOrAdd<MeshCollider3D>();
  collider_->SetSharedMesh(mesh);
}

// Around its axis.
Ref<Mesh> BodyPart::Turned() const {
  const uint32_t columns = pixels <= kSmall ? 24 : 36;
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  for (size_t row = 0; row < line_.size(); ++row)
    for (uint32_t column = 0; column <= columns; ++column) {
      // Angles run from minus to plus half a turn, so the middle of the skin faces minus z. The
      // first and last column lie in the same place with shares 0 and 1: with one column for both,
      // the picture would run backwards across the last strip.
      float share = static_cast<float>(column) / static_cast<float>(columns), angle = (share - 0.5f) * kTurn;
      mesh->positions.push_back(
          {line_[row].x * std::sin(angle), line_[row].y, -line_[row].x * std::cos(angle) * flat});
      // From the point before to the point after, or from the end itself at an end. Turned by a
      // right angle, this direction points outwards.
      Vector2 way = line_[std::min(row + 1, line_.size() - 1)] - line_[row ? row - 1 : 0];
      mesh->normals.push_back(
          Vector3(way.y * std::sin(angle), -way.x, -way.y * std::cos(angle)).Normalized());
      mesh->uv.push_back({share, along_[row]});
    }
  for (uint32_t row = 0; row + 1 < line_.size(); ++row)
    for (uint32_t column = 0; column < columns; ++column) {
      // With 24 columns a row has 25 corners, so the first square is a 0, b 1, c 25, d 26. Its two
      // triangles share the edge from b to c.
      uint32_t a = row * (columns + 1) + column, b = a + 1, c = a + columns + 1, d = c + 1;
      mesh->triangles[0].insert(mesh->triangles[0].end(), {a, c, b, b, c, d});
    }
  mesh->RecalculateBounds();
  return mesh;
}

// Arms and legs are alike, and so are dolls.
Ref<Mesh> BodyPart::SharedMesh() const {
  // The list watches meshes without keeping them alive, and drops the entries of dead ones at the
  // next call. Lines are compared number by number, which works because equal outlines go through
  // the same sums.
  struct Known {
    std::vector<Vector2> line;
    float flat;
    Watch mesh;
  };
  static std::vector<Known> known;
  std::erase_if(known, [](const Known& k) { return !k.mesh.Target(); });
  for (const Known& k : known)
    if (k.line == line_ && k.flat == flat) return static_cast<Mesh*>(k.mesh.Target());
  const Ref<Mesh> mesh = Turned();
  known.push_back({line_, flat, Watch(mesh->GetLife())});
  return mesh;
}

bool BodyPart::Hit(const Ray& ray, RaycastHit3D& hit) const { return collider_->Raycast(ray, 100, hit); }

// Goes between the two line points around the share: with along_ at 0, 0.25 and 1, share 0.4 lies
// a fifth of the way into the second piece. The clamp keeps both indices valid for shares outside
// 0 to 1, which AreaOf asks for near the ends.
float BodyPart::RadiusAt(float share) const {
  auto next = std::lower_bound(along_.begin(), along_.end(), share);
  size_t i = std::clamp<size_t>(static_cast<size_t>(next - along_.begin()), 1, along_.size() - 1);
  return Lerp(line_[i - 1].x, line_[i].x, InverseLerp(along_[i - 1], along_[i], share));
}

// Height and way along the skin differ wherever the outline leans. For points (0, 0), (1, 0), (1,
// 1) half the height is 0.75 of the skin, since the flat bottom takes up the first half. The
// search expects heights that rise.
float BodyPart::ShareAt(float height) const {
  float at = Lerp(line_.front().y, line_.back().y, height);
  size_t next = 1;
  while (next + 1 < line_.size() && line_[next].y < at) ++next;
  return Lerp(along_[next - 1], along_[next], InverseLerp(line_[next - 1].y, line_[next].y, at));
}

// --- Its skin

void BodyPart::MakeSkin(int columns) {
  skin_ = MakeAsset<OnDemandTexture>(
      columns, pixels, [part = Ref<BodyPart>(this)](const PixelArea& area) { return part->Seen(area); });
  Get<MeshRenderer>()->OwnMaterial().SetMainTexture(skin_);
}

// Does nothing once there is a layer. It has to come before Changed, which chooses its columns by
// whether stamps_ is empty.
void BodyPart::MakeRoomForStamps() {
  if (!stamps_.IsEmpty()) return;
  stamps_ = InkLayer(pixels, pixels);
  MakeSkin(pixels);
}

// Rows beyond either end are cut off: first -1 with count 2 paints row 0 alone. A negative count
// paints nothing, as high can't fall below low.
void BodyPart::PaintRows(int first, int count, const Color& color) {
  int low = std::clamp(first, 0, rows), high = std::clamp(first + count, low, rows);
  std::fill(paint_.begin() + low, paint_.begin() + high, Color32(color));
}
// PaintAt blends across the border between rows, so one more row on either side is redrawn. With
// 1024 pixels and 128 rows, painting rows 10 and 11 redraws pixel rows 72 up to 104.
void BodyPart::FillRows(int first, int count, const Color& color) {
  PaintRows(first, count, color);
  int low = std::clamp(first, 0, rows), high = std::clamp(first + count, low, rows);
  // Its edges are soft.
  Changed({0, pixels, std::max(0, low - 1) * pixels / rows, std::min(rows, high + 1) * pixels / rows});
}

// The lower colour counts as solid, whatever its alpha, and so does the result. 200 with alpha 51
// over 100 gives 120.
static Color32 Over(Color32 over, Color32 under) {
  auto mix = [&over](uint8_t a, uint8_t b) {
    return static_cast<uint8_t>((a * over.a + b * (255 - over.a)) / 255);
  };
  return {mix(over.r, under.r), mix(over.g, under.g), mix(over.b, under.b), 255};
}

// A picture between its pixels; outside it reads as its edge.
class Ink {
 public:
  // Keeps a reference to the pixels, so the picture must outlive this object.
  explicit Ink(const Texture& picture)
      : pixels_(picture.Pixels()), width_(picture.Width()), height_(picture.Height()) {}
  Color At(float x, float y) const {
    // Pixel centres lie at halves, hence the shift: in a picture 4 wide, x = 0.5 becomes 1.5,
    // midway between pixels 1 and 2.
    const float px = x * static_cast<float>(width_) - 0.5f, py = y * static_cast<float>(height_) - 0.5f;
    const int left = static_cast<int>(std::floor(px)), low = static_cast<int>(std::floor(py));
    const Color32 corners[] = {Pixel(left, low), Pixel(left + 1, low), Pixel(left, low + 1),
                               Pixel(left + 1, low + 1)};
    if (!(corners[0].a | corners[1].a | corners[2].a | corners[3].a)) return {0, 0, 0, 0};
    const float right = px - static_cast<float>(left), high = py - static_cast<float>(low);
    return Lerp(Lerp(Color(corners[0]), Color(corners[1]), right),
                Lerp(Color(corners[2]), Color(corners[3]), right), high);
  }

 private:
  Color32 Pixel(int x, int y) const {
    return pixels_[static_cast<size_t>(std::clamp(y, 0, height_ - 1) * width_ +
                                       std::clamp(x, 0, width_ - 1))];
  }
  const std::vector<Color32>& pixels_;
  int width_, height_;
};

BodyPart::Area BodyPart::AreaOf(const Print& print) const {
  // Half the diagonal of a square is about 0.71 of its side, so 0.75 holds the print at any angle.
  // Size 0.5 in the middle of a length of 3 reaches 0.125 of the skin either way: rows 384 up to
  // 641 of 1024.
  float reach = print.size * 0.75f, high = static_cast<float>(pixels), wide = static_cast<float>(pixels);
  Area area;
  area.low = std::clamp(static_cast<int>((print.at.y - reach / length_) * high), 0, pixels);
  area.high = std::clamp(static_cast<int>((print.at.y + reach / length_) * high) + 1, 0, pixels);
  // The way round an oval is taken from the mean of its two half widths. The thinner end of the
  // print decides, since there the same width is a larger share; 0.01 avoids dividing by 0 at a
  // closed tip, and a share of 0.5 either way is already the full round.
  float around = kTurn * (1 + flat) / 2,
        thinnest = std::min(RadiusAt(print.at.y - reach / length_), RadiusAt(print.at.y + reach / length_));
  float share = std::min(0.5f, reach / std::max(0.01f, thinnest * around));
  area.left = static_cast<int>(std::floor((print.at.x - share) * wide));
  // Columns aren't wrapped here: at the seam left may be below 0 or right beyond pixels. The width
  // never exceeds pixels, so no column comes up twice.
  area.right = std::min(area.left + pixels, static_cast<int>(std::ceil((print.at.x + share) * wide)) + 1);
  return area;
}

// Each pixel of the skin looks up what lies there on the stamp: so it isn't drawn out where the part is thick
// or thin.
void BodyPart::Draw(const Print& print, const Area& within, std::vector<Color32>& layer) const {
  float c = std::cos(print.angle / 360 * kTurn), s = std::sin(print.angle / 360 * kTurn);
  Area area = AreaOf(print);
  const Ink picture(*print.picture);
  for (int row = std::max(area.low, within.low); row < std::min(area.high, within.high); ++row) {
    // The distance from the print's centre in the part's own units. The way round is measured anew
    // for each row, because the radius changes with height.
    float share = (static_cast<float>(row) + 0.5f) / static_cast<float>(pixels),
          y = (share - print.at.y) * length_, around = kTurn * RadiusAt(share) * (1 + flat) / 2;
    for (int column = area.left; column < area.right; ++column) {
      float x = ((static_cast<float>(column) + 0.5f) / static_cast<float>(pixels) - print.at.x) * around;
      float u = (x * c + y * s) / print.size, v = (y * c - x * s) / print.size;
      if (std::abs(u) > 0.5f || std::abs(v) > 0.5f) continue;
      // Wraps the column and counts it from the left edge of the layer. With 1024 pixels, column
      // -10 lands at 1014 in a layer that starts at 0; the two rounds added keep the remainder
      // from going negative.
      int there = (column - within.left + 2 * pixels) % pixels;
      if (there >= within.Width()) continue;
      Color ink = picture.At(0.5f + (print.flipped ? -u : u), 0.5f + v) * print.color;
      if (ink.a <= 0) continue;
      Color32& under = layer[static_cast<size_t>((row - within.low) * within.Width() + there)];
      // Both colours carry their own alpha. Ink of 0.5 over 0.5 covers 0.75, and the ink gets two
      // thirds of the mixed colour.
      float cover = ink.a + under.a / 255.f * (1 - ink.a);
      if (cover <= 0) continue;
      under = Lerp(Color(under), ink, ink.a / cover).WithAlpha(cover);
    }
  }
}

// Seen from afar, hard edges would have steps.
Color32 BodyPart::PaintAt(int row) const {
  constexpr float kSoft = 0.4f;  // of a row of paint
  const float at = (static_cast<float>(row) + 0.5f) * static_cast<float>(rows) / static_cast<float>(pixels);
  // The nearer neighbour is the one to blend with, and the border to it lies at the larger of the
  // two indices. At the border both count half; from 0.4 of a row away the own colour stands
  // alone. With 8 pixels a row, pixel row 80 lies 0.0625 from the border and takes about 0.58 of
  // its own.
  const int own = static_cast<int>(at), next = at - static_cast<float>(own) < 0.5f ? own - 1 : own + 1;
  const float edge = std::abs(at - static_cast<float>(std::max(own, next)));
  const Color32 paint = paint_[static_cast<size_t>(own)];
  if (edge >= kSoft || next < 0 || next >= rows) return paint;
  return Lerp(Color(paint_[static_cast<size_t>(next)]), Color(paint), 0.5f + edge / kSoft / 2);
}

// Loose prints come last, in the order of the hands, so they lie over the fixed stamps and hand 1
// over hand 0. Pixels are returned row by row from area.y.
std::vector<Color32> BodyPart::Seen(const PixelArea& area) const {
  std::vector<Color32> seen;
  seen.reserve(static_cast<size_t>(area.width * area.height));
  for (int row = area.y; row < area.y + area.height; ++row) {
    const Color32 paint = PaintAt(row);
    for (int column = area.x; column < area.x + area.width; ++column)
      seen.push_back(Over(stamps_.At(column, row), paint));
  }
  for (const std::optional<Print>& print : loose_)
    if (print) Draw(*print, {area.x, area.x + area.width, area.y, area.y + area.height}, seen);
  return seen;
}

void BodyPart::Changed(const Area& area) {
  if (area.IsEmpty()) return;
  const int height = area.high - area.low;
  if (stamps_.IsEmpty()) return skin_->Changed({0, area.low, 1, height});
  // An area that crosses the seam is split: columns -20 to 30 of 1024 become 0 to 30 and 1004 to
  // 1024. Rows don't wrap and must already be in range.
  for (int round : {-pixels, 0, pixels}) {
    const int left = std::max(area.left + round, 0), right = std::min(area.right + round, pixels);
    if (left < right) skin_->Changed({left, area.low, right - left, height});
  }
}

// The new print is stored before anything is marked, so that Seen finds it there. The old place
// has to be redrawn too, or the print would leave a copy behind.
void BodyPart::Show(size_t hand, const Print& print) {
  MakeRoomForStamps();
  std::optional<Print> before = std::exchange(loose_[hand], print);
  Area now = AreaOf(print);
  if (before) {
    Area old = AreaOf(*before);
    Area both{std::min(old.left, now.left), std::max(old.right, now.right), std::min(old.low, now.low),
              std::max(old.high, now.high)};
    // One joint area will do when it is no wider than the two together: two prints 100 wide and 30
    // apart make 130. On opposite sides of the seam it would span nearly the whole skin, so they
    // are marked apart.
    bool close = both.Width() <= std::min(pixels, old.Width() + now.Width());
    if (close) return Changed(both);
    Changed(old);
  }
  Changed(now);
}

void BodyPart::TakeOff(size_t hand) {
  if (std::optional<Print> before = std::exchange(loose_[hand], std::nullopt)) Changed(AreaOf(*before));
}

void BodyPart::Fix(size_t hand) {
  // The print leaves loose_ before it is stamped: in both layers it would be drawn twice, and a
  // half-clear one would look denser.
  if (std::optional<Print> print = std::exchange(loose_[hand], std::nullopt)) Stamp(*print);
}
void BodyPart::Stamp(const Print& print) {
  MakeRoomForStamps();
  // The old stamps below are copied out, drawn on and written back. Both loops must go through the
  // pixels in the same order, since the second takes them from ink one after another.
  const Area area = AreaOf(print);
  std::vector<Color32> ink;
  for (int row = area.low; row < area.high; ++row)
    for (int column = area.left; column < area.right; ++column)
      ink.push_back(stamps_.At(Around(column), row));
  Draw(print, area, ink);
  auto next = ink.begin();
  for (int row = area.low; row < area.high; ++row)
    for (int column = area.left; column < area.right; ++column) stamps_.Set(Around(column), row, *next++);
}

// The new single column replaces the wide skin, so nothing needs to be marked as changed. Loose
// prints go as well, since they need the full width.
void BodyPart::Wipe() {
  std::fill(paint_.begin(), paint_.end(), Color32{255, 255, 255, 255});
  stamps_ = {};
  for (std::optional<Print>& print : loose_) print.reset();
  MakeSkin(1);
}

// --- As pictures

Ref<Texture> BodyPart::Paint() const {
  Ref<Texture> picture = MakeAsset<Texture>(1, rows);
  picture->SetPixels(0, 0, 1, rows, paint_.data());
  return picture;
}

// Loose prints are drawn in too, so a picture taken now and given to Cover brings them back as
// fixed stamps.
Ref<Texture> BodyPart::Stamps() const {
  Ref<Texture> picture = MakeAsset<Texture>(pixels, pixels);
  std::vector<Color32>& all = picture->EditPixels();
  auto next = all.begin();
  for (int row = 0; row < pixels; ++row)
    for (int column = 0; column < pixels; ++column) *next++ = stamps_.At(column, row);
  for (const std::optional<Print>& print : loose_)
    if (print) Draw(*print, {0, pixels, 0, pixels}, all);
  return picture;
}

void BodyPart::Cover(const Texture* paint, const Texture* stamps) {
  if (stamps) MakeRoomForStamps();
  // Takes the nearest lower pixel: from a paint picture 64 high, row 101 of 128 reads row 50.
  // Stamps are sampled likewise in both directions and replace what was in the layer.
  for (int row = 0; paint && row < rows; ++row)
    paint_[static_cast<size_t>(row)] = paint->Pixel(0, row * paint->Height() / rows);
  for (int row = 0; stamps && row < pixels; ++row)
    for (int column = 0; column < pixels; ++column)
      stamps_.Set(column, row,
                  stamps->Pixel(column * stamps->Width() / pixels, row * stamps->Height() / pixels));
  Refresh();
}

}  // namespace Facelet
