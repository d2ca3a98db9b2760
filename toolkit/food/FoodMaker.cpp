/*
 * Builds the model of a food from its text: a skin, things that lie on it, and walls inside that
 * part one matter from the next. FoodMaker sorts the parts, meshes the skin, adds loose things and
 * then the layers in the order of the text, and last cuts off the ends and measures the result.
 * All of it shares one mesh, with surfaces that are seen in triangle list 0 and walls in list 1.
 * The uv of a corner carries its colour column or the matters on both sides of its wall.
 */
#include <algorithm>
#include <cmath>

#include "toolkit/food/ColliderOutline.h"
#include "toolkit/food/FoodMap.h"
#include "toolkit/food/FoodModel.h"
#include "toolkit/food/MeshCutter.h"
#include "toolkit/food/Pieces.h"

using namespace engine;

namespace Toolkit {

namespace {

class FoodMaker {
 public:
  explicit FoodMaker(const FoodText& text) : text_(text), settings_{text.cell, text.error, text.longest} {
    model_.mesh.triangles.resize(2);
    model_.colors.crust = text.crust;
    // Depths are stored as a share of deepest, and the factor keeps given depths below 1: a deep
    // of 0.2 makes deepest at least 0.26, so it lies at 0.77 or less.
    for (const FoodLayer& layer : text.inside)
      model_.colors.deepest = std::max(model_.colors.deepest, layer.deep * 1.3f);
  }

  // The order matters: loose parts are strewn over the skin's triangles, so they come after
  // AddSkin and before the layers, whose hollows add to the same list. The outlines are taken from
  // what the cuts leave. The model is moved out at the end, so a maker serves once.
  FoodModel Make() {
    for (const FoodPart& part : text_.parts) Take(part);
    if (skin_.Forms().empty() && !sheet_) throw std::runtime_error("A food needs a part that is its body.");
    AddSkin();
    for (const FoodPart& part : text_.parts)
      if (part.use == FoodPart::Use::kLoose) AddLoose(part);
    for (size_t i = 0; i < text_.inside.size(); ++i) i = AddLayer(i);
    if (model_.colors.matters.empty())
      model_.colors.matters.push_back({text_.parts[0].color, text_.parts[0].color});
    model_.boiled = Boiled();
    model_.mesh.colors.assign(model_.mesh.positions.size(), {0, 0, 0, 0});
    CutEnds();
    FitPictures();
    model_.outlines = GenerateColliderHullPaths(model_.mesh);
    return std::move(model_);
  }

 private:
  // --- The skin

  struct Colored {
    Form form;
    int color;  // in `skins`
    bool paints;
  };

  int SkinColor(const FoodPart& part) {
    std::vector<FoodColors::Skin>& skins = model_.colors.skins;
    auto known =
        std::find_if(skins.begin(), skins.end(), [&](const auto& one) { return one.color == part.color; });
    if (known != skins.end()) return static_cast<int>(known - skins.begin());
    if (skins.size() == FoodMap::kFirstLoose - FoodMap::kFirstSkin)
      throw std::runtime_error("A food's skin has 13 colours at most.");
    skins.push_back({part.color, part.cooked.value_or(Color32(0, 0, 0, 0))});
    return static_cast<int>(skins.size()) - 1;
  }

  // Paint goes into colored_ but not into skin_, so it changes the body's colour and not its
  // shape. Of several sheets the last one is used.
  void Take(const FoodPart& part) {
    bool paints = part.use == FoodPart::Use::kPaint;
    if (part.use == FoodPart::Use::kSheet) {
      sheet_ = &part;
      SkinColor(part);
    }
    if (part.use != FoodPart::Use::kBody && !paints) return;
    for (const Form& form : part.Forms()) {
      colored_.push_back({form, SkinColor(part), paints});
      if (!paints) skin_.Add(form);
    }
  }

  // How near a form of the body is, for its colour. What was carved has the colour of the knife.
  static float Claim(const Colored& part, const Vector3& place) {
    // Along a cut, body and knife are about equally near, and the 0.02 decides for the knife:
    // distances of 0.01 and 0 become claims of 0.01 and -0.02.
    float distance = part.form.Distance(place);
    return part.form.carves ? distance - 0.02f : distance;
  }

  // Among the body's forms the least claim wins, while paint takes what lies inside it. The order
  // of the parts counts: a body form after the paint takes the place back if it is nearer than the
  // body forms before it.
  int ColorAt(const Vector3& place) const {
    int color = 0;
    float nearest = 1e9f;
    for (const Colored& part : colored_) {
      if (part.paints) {
        if (part.form.Distance(place) < 0) color = part.color;
      } else if (float claim = Claim(part, place); claim < nearest) {
        nearest = claim;
        color = part.color;
      }
    }
    return color;
  }

  // Each line is a function that is zero along a border between colours and negative on its own
  // side, as in 0.1 - 0.3 = -0.2. The first form's colour needs none, since its borders lie on the
  // lines of the others. The functions refer to this maker and to colored_, which must not grow
  // while they are in use.
  NetColors Colors() const {
    NetColors colors{[this](const Vector3& place) { return ColorAt(place); }, {}};
    auto isOther = [&](const Colored& part) { return !part.paints && part.color != colored_[0].color; };
    for (int color = 0; color < static_cast<int>(model_.colors.skins.size()); ++color) {
      if (std::none_of(colored_.begin(), colored_.end(),
                       [&](const Colored& part) { return isOther(part) && part.color == color; }))
        continue;
      colors.lines.push_back({[this, color](const Vector3& place) {
                                float own = 1e9f, others = 1e9f;
                                for (const Colored& part : colored_) {
                                  if (part.paints) continue;
                                  float& nearest = part.color == color ? own : others;
                                  nearest = std::min(nearest, Claim(part, place));
                                }
                                return own - others;
                              },
                              1});
    }
    for (const Colored& part : colored_) {
      if (!part.paints) continue;
      const Vector3& size = part.form.size;
      colors.lines.push_back({[&part](const Vector3& place) { return part.form.Distance(place); },
                              std::min({size.x, size.y, size.z})});
    }
    return colors;
  }

  void AddSkin() {
    Piece piece =
        sheet_ ? BoxPiece(sheet_->form, SheetEdges()) : PieceOf(MakeNet(skin_, settings_, Colors()), skin_);
    // A place where two colours meet gets a corner for each: a corner has one uv, and sharing it
    // would smear the colour across the columns between.
    std::map<std::pair<int, int>, uint32_t> corners;  // by place and colour
    for (const Net::Triangle& triangle : piece.net.triangles)
      for (int place : triangle.corner) {
        auto [corner, isNew] = corners.try_emplace({place, triangle.region},
                                                   static_cast<uint32_t>(model_.mesh.positions.size()));
        if (isNew)
          AddCorner(
              piece.net.places[place], piece.normals[place],
              FoodMap::InColumn(FoodMap::kFirstSkin + triangle.region, Lateness(piece.net.places[place])));
        model_.mesh.triangles[0].push_back(corner->second);
      }
    // Taken before loose things are added, so that they don't widen it.
    model_.whole = model_.mesh.BoundsOfPositions();
  }
  static Vector3 SheetEdges() { return {0.3f, 0.3f, 0.09f}; }

  // The skin browns in patches.
  static float Lateness(const Vector3& p) {
    // The waves reach 0.5 together, so the result stays from 0 to 1. It depends on the place
    // alone, so both corners at a colour border agree.
    return 0.5f + 0.27f * std::sin(4.1f * p.x + 1.9f * p.z + 0.7f) +
           0.23f * std::sin(4.7f * p.y - 2.3f * p.z + 1.7f * p.x);
  }

  void AddCorner(const Vector3& place, const Vector3& normal, Vector2 uv) {
    model_.mesh.positions.push_back(place);
    model_.mesh.normals.push_back(normal);
    model_.mesh.uv.push_back(uv);
  }

  // --- What lies on it

  float Random() {
    // The seed starts the same for each food, so a text gives the same scatter again. The upper 24
    // bits over 2^24 stay below 1, which keeps the triangle picked in Strewn within the list.
    seed_ = seed_ * 1664525 + 1013904223;
    return static_cast<float>(seed_ >> 8) / 16777216.0f;
  }

  void AddLoose(const FoodPart& part) {
    std::vector<Color32>& colors = model_.colors.loose;
    auto known = std::find(colors.begin(), colors.end(), part.color);
    int column = FoodMap::kColumns - 1 - static_cast<int>(known - colors.begin());
    if (column < FoodMap::kFirstLoose) throw std::runtime_error("Three colours may lie on a food.");
    if (known == colors.end()) colors.push_back(part.color);
    Vector2 uv = FoodMap::InColumn(column, 0);
    if (!part.scattered)
      for (const Form& form : part.Forms()) AddSeen(BallPiece(form, true), uv, false);
    // A copy, since AddSeen adds to this list: pieces of this part can't land on each other. The
    // limit on tries means a crowded food gets fewer pieces, not an endless search.
    const std::vector<uint32_t> skin = model_.mesh.triangles[0];
    std::vector<Vector3> places;
    for (int tries = 0; tries < 9000 && static_cast<int>(places.size()) < part.scattered; ++tries)
      if (std::optional<Form> form = Strewn(part.form, skin, places)) {
        places.push_back(form->at);
        AddSeen(BallPiece(*form, true), uv, false);
      }
  }

  // Somewhere on the skin, if there is room.
  std::optional<Form> Strewn(Form form, const std::vector<uint32_t>& skin,
                             const std::vector<Vector3>& others) {
    size_t triangle = static_cast<size_t>(Random() * static_cast<float>(skin.size() / 3)) * 3;
    const std::vector<Vector3>& places = model_.mesh.positions;
    Vector3 a = places[skin[triangle]], b = places[skin[triangle + 1]], c = places[skin[triangle + 2]];
    float area = Cross(b - a, c - a).Length() / 2, u = Random(), v = Random();
    // Triangles are drawn with equal chance whatever their size, so small ones are turned down in
    // proportion: one of 0.015 is kept half the time, one of 0.03 always.
    if (area < Random() * 0.03f) return {};
    // Folds the far half of the parallelogram back into the triangle: 0.8 and 0.6 become 0.2 and
    // 0.4.
    if (u + v > 1) {
      u = 1 - u;
      v = 1 - v;
    }
    form.at = a + (b - a) * u + (c - a) * v;
    for (const Vector3& other : others)
      if (Distance(other, form.at) < form.size.x * 1.25f) return {};
    form.turn = (Quaternion::LookRotation(model_.mesh.normals[skin[triangle]]) *
                 Quaternion::Euler(0, 0, Random() * 360))
                    .EulerAngles();
    form.Prepare();
    return form;
  }

  void AddSeen(const Piece& piece, Vector2 uv, bool fromWithin) {
    auto first = static_cast<uint32_t>(model_.mesh.positions.size());
    for (size_t i = 0; i < piece.net.places.size(); ++i)
      AddCorner(piece.net.places[i], fromWithin ? piece.normals[i] * -1 : piece.normals[i], uv);
    for (auto [a, b, c] : Corners(piece))
      for (int corner : {a, fromWithin ? c : b, fromWithin ? b : c})
        model_.mesh.triangles[0].push_back(first + static_cast<uint32_t>(corner));
  }
  static std::vector<std::array<int, 3>> Corners(const Piece& piece) {
    std::vector<std::array<int, 3>> all;
    for (const Net::Triangle& t : piece.net.triangles) all.push_back({t.corner[0], t.corner[1], t.corner[2]});
    return all;
  }

  // --- The inside

  int MatterOf(const FoodLayer& layer) {
    std::vector<FoodColors::Matter>& matters = model_.colors.matters;
    FoodColors::Matter matter{layer.color, layer.inner, layer.cooked.value_or(Color32(0, 0, 0, 0)),
                              layer.deep / model_.colors.deepest};
    // Grain gets an entry of its own, found through grained, while walls name it by kGrain. The
    // search below passes over that entry, so a plain layer of the same colour doesn't share it.
    if (layer.grain) {
      model_.colors.grained = static_cast<int>(matters.size());
      model_.colors.grain = layer.grain->color;
      model_.colors.grainSize = {layer.grain->length, layer.grain->width};
      matters.push_back(matter);
      return FoodMap::kGrain;
    }
    for (size_t i = 0; i < matters.size(); ++i)
      if (matters[i].color == layer.color && static_cast<int>(i) != model_.colors.grained)
        return static_cast<int>(i);
    if (matters.size() == FoodMap::kFirstSkin)
      throw std::runtime_error("A food's inside has 16 colours at most.");
    matters.push_back(matter);
    return static_cast<int>(matters.size()) - 1;
  }

  // Gives the last layer that it took: those that carve belong to the shell above them.
  size_t AddLayer(size_t index) {
    const FoodLayer& layer = text_.inside[index];
    int matter = MatterOf(layer);
    // shell_ is the innermost shell so far, last_ the matter added last. A filling lies in shell_,
    // or in last_ if it is marked as within; a new shell becomes both.
    if (!layer.isShell) {
      int around = layer.within ? last_ : shell_;
      last_ = matter;
      AddInner(layer, around, matter);
      return index;
    }
    int around = shell_;
    shell_ = last_ = matter;
    // The skin is already the border of the first shell, so no wall is added.
    if (layer.deep <= 0) {
      if (index > 0) throw std::runtime_error("Only the first shell may do without \"deep\".");
      if (layer.grain) throw std::runtime_error("Grain needs a shell above it.");
      return index;
    }
    if (index == 0)
      throw std::runtime_error("The first shell lies right under the skin: it has no \"deep\".");
    if (sheet_) {
      AddSheet(layer, around, matter);
      return index;
    }
    Shape shape;
    for (const Form& form : skin_.Forms())
      if (form.flat >= 1) shape.Add(form);
    shape.Shrink(layer.deep);
    size_t last = index;
    // Carving forms are added after the shrinking by deep, which so leaves them alone. If layers 2
    // and 3 carve the shell at 1, 3 is returned and Make goes on with 4.
    for (; last + 1 < text_.inside.size() && text_.inside[last + 1].form.carves; ++last)
      for (const Form& form : text_.inside[last + 1].Forms()) shape.Add(form);
    AddShell(layer, shape, around, matter);
    return last;
  }

  void AddSheet(const FoodLayer& layer, int around, int matter) {
    Form inner = sheet_->form;
    // Taken off at both ends: a size of 1 with a deep of 0.1 leaves 0.8.
    inner.size -= Vector3(2, 2, 2) * layer.deep;
    inner.round -= layer.deep;
    inner.Prepare();
    AddWall(BoxPiece(inner, SheetEdges()), around, matter, layer.deep);
  }

  NetSettings InnerSettings(float cell = 1) const {
    return {std::min(settings_.cell, cell), settings_.error * 1.3f, settings_.longest * 1.3f};
  }

  // With further walls below it, so that its colour changes softly.
  void AddShell(const FoodLayer& layer, Shape shape, int around, int matter) {
    float step = text_.crust * 1.2f;
    // Wall 0 parts the outer matter from this one; the later walls have this matter on both sides
    // and mark greater depths. A crust of 0.05, a deep of 0.2 and two steps give 0.2, 0.26 and
    // 0.32.
    for (int i = 0; i <= layer.steps; ++i) {
      if (i) shape.Shrink(step);
      int front = i ? matter : around;
      float depth = layer.deep + step * static_cast<float>(i);
      if (layer.wedges)
        AddWedges(*layer.wedges, shape, front, matter, depth);
      else
        AddWall(PieceOf(MakeNet(shape, InnerSettings()), shape), front, matter, depth);
    }
  }

  // One is made and turned about the x axis.
  void AddWedges(const FoodLayer::Wedges& wedges, Shape shape, int front, int back, float depth) {
    constexpr float kFar = 4;
    float half = kPi / static_cast<float>(wedges.count);
    // Two big boxes carve away all but a wedge along +y. For 10 wedges half is 18 degrees, so the
    // wedge spans 36. Each box reaches gap / 2 past the plane between two wedges, which leaves a
    // whole gap between neighbours.
    for (float side : {-1.0f, 1.0f}) {
      Form beside;
      beside.kind = Form::Kind::kBox;
      beside.carves = true;
      beside.blend = 0.02f;
      beside.size = Vector3(2, 2, 2) * kFar;
      beside.turn.x = half * side * kRadToDeg;
      beside.at = Vector3(0, -std::sin(half), side * std::cos(half)) * (kFar - wedges.gap / 2);
      shape.Add(beside);
    }
    Piece one = PieceOf(MakeNet(shape, InnerSettings(0.035f)), shape);
    for (int i = 0; i < wedges.count; ++i) {
      Quaternion turn = Quaternion::Euler(
          wedges.firstAngle + 360.0f * static_cast<float>(i) / static_cast<float>(wedges.count), 0, 0);
      Piece copy = one;
      for (Vector3& place : copy.net.places) place = turn * place;
      for (Vector3& normal : copy.normals) normal = turn * normal;
      AddWall(copy, front, back, depth);
    }
  }

  void AddInner(const FoodLayer& layer, int around, int matter) {
    float depth = layer.deep > 0 ? layer.deep : model_.colors.deepest / 2;
    for (const Form& form : layer.Forms()) {
      Piece piece;
      if (form.kind == Form::Kind::kBall) {
        piece = BallPiece(form);
      } else if (form.kind == Form::Kind::kBox && form.bow == 0) {
        piece = BoxPiece(form, {0.3f, 0.3f, 0.3f});
      } else {
        Shape shape;
        shape.Add(form);
        piece = PieceOf(MakeNet(shape, InnerSettings(0.04f)), shape);
      }
      // What shows in a hole is the matter around it, so the piece joins the seen surfaces in that
      // colour and gets no wall.
      if (layer.hollow)  // a hole is seen from within
        AddSeen(piece, FoodMap::InColumn(around, depth / model_.colors.deepest), true);
      else
        AddWall(piece, around, matter, depth);
    }
  }

  void AddWall(const Piece& piece, int front, int back, float depth) {
    auto first = static_cast<uint32_t>(model_.mesh.positions.size());
    for (size_t i = 0; i < piece.net.places.size(); ++i)
      AddCorner(piece.net.places[i], piece.normals[i],
                FoodMap::Wall(front, back, depth / model_.colors.deepest));
    for (const std::array<int, 3>& corners : Corners(piece))
      for (int corner : corners) model_.mesh.triangles[1].push_back(first + static_cast<uint32_t>(corner));
  }

  // --- The whole

  Color32 Boiled() const {
    // A given colour counts only with some alpha. Otherwise it is half way from the second matter,
    // or the only one, to a pale tone: a red of 0.35 becomes 0.65.
    if (text_.boiled.a > 0) return text_.boiled;
    const std::vector<FoodColors::Matter>& matters = model_.colors.matters;
    return Color32(
        Lerp(Color(matters[std::min<size_t>(1, matters.size() - 1)].color), Color(0.95f, 0.9f, 0.8f), 0.5f));
  }

  void CutEnds() {
    Vector3 low = model_.whole.Min(), high = model_.whole.Max();
    // All ends narrow the bounds before the first cut, so that each cut gets the same final
    // bounds. Only sides along an axis do so; slanted ones just cut. An end at (0, 0, -1) with a
    // reach of 0.4 lifts low.z to -0.4 if it was lower.
    for (const FoodPart& part : text_.parts) {
      if (part.use != FoodPart::Use::kEnd) continue;
      Vector3 side = part.side;
      for (int axis = 0; axis < 3; ++axis) {
        if (side[axis] > 0.99f) high[axis] = std::min(high[axis], part.reach);
        if (side[axis] < -0.99f) low[axis] = std::max(low[axis], -part.reach);
      }
    }
    model_.whole = Bounds::MinMax(low, high);
    // Nothing else applies the window, so CutEnds has to run for foods without ends too.
    FitWindow();
    for (const FoodPart& part : text_.parts) {
      if (part.use != FoodPart::Use::kEnd) continue;
      MeshLists off, kept;
      if (cutter_.Cut(model_.mesh, part.side, part.reach, CutLook::OfFood(model_.whole, part.side), off,
                      kept))
        model_.mesh = std::move(kept);
    }
  }

  void FitWindow() {
    if (text_.window > 0) model_.whole.extents = Vector3(1, 1, 1) * (text_.window / 2);
  }

  void FitPictures() {
    // The size as seen along x, then along y, once ends and window have settled it.
    Vector3 size = model_.whole.Size();
    model_.colors.pictureSizes[0] = {size.y, size.z};
    model_.colors.pictureSizes[1] = {size.x, size.z};
  }

  const FoodText& text_;
  NetSettings settings_;
  FoodModel model_;
  Shape skin_;
  const FoodPart* sheet_ = nullptr;
  std::vector<Colored> colored_;
  int shell_ = 0, last_ = 0;  // the matters that others lie in
  uint32_t seed_ = 5;
  MeshCutter cutter_;
};

}  // namespace

FoodModel MakeFood(const FoodText& text) { return FoodMaker(text).Make(); }

}  // namespace Toolkit
