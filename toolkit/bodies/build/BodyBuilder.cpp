/*
 * Turns a figure's parts into one mesh with bone weights, colours and blend shapes. The parts are
 * sorted into pieces, and each piece gets a net that is cut along its paint, reduced and then
 * written out as vertices. When the figure is the same on both sides, the body's net covers only
 * one half and is written twice, the second time mirrored. Shapes don't alter the net: each vertex
 * is moved to its place on the changed parts and the difference is stored. Shapes and the mesh's
 * blend shapes therefore share one order.
 */
#include "toolkit/bodies/build/BodyBuilder.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "toolkit/bodies/build/BallNet.h"
#include "toolkit/bodies/build/Change.h"
#include "toolkit/bodies/build/Dents.h"
#include "toolkit/bodies/build/Paint.h"
#include "toolkit/bodies/build/Skin.h"
#include "toolkit/nets/NetReducer.h"

namespace Toolkit::BodyBuild {

using namespace engine;

namespace {

using Piece = std::vector<int>;  // parts that make one surface

// All parts of the figure with one shape's changes applied, in the same numbering as the parts at
// rest, so a piece's indices fit both.
struct Shape {
  BodyParts parts;
  bool even;  // the same on both sides
};

// The body first, then whatever stands apart, each with what is painted on it.
std::vector<Piece> PiecesOf(const BodyParts& parts) {
  // Piece 0 is the body and exists even if nothing falls into it; BuildBody then skips it.
  std::vector<Piece> pieces(1);
  std::map<int, size_t> pieceOf;
  for (int i = 0; i < static_cast<int>(parts.size()); ++i) {
    size_t piece = 0;
    if (parts[i].kind == BodyPart::Kind::kApart) {
      piece = pieceOf[i] = pieces.size();
      pieces.emplace_back();
    } else if (parts[i].inside) {
      // Only holders that stand apart are found here, and only those earlier in the list. Paint
      // inside anything else belongs to the body.
      auto holder = pieceOf.find(parts[i].holder);
      if (holder != pieceOf.end()) piece = holder->second;
    }
    // A part that stands apart opens its own piece, so it is that piece's first entry;
    // PieceBuilder relies on this.
    pieces[piece].push_back(i);
  }
  return pieces;
}

// The figure's plane of symmetry is x = 0.
Vector3 Flipped(const Vector3& p) { return {-p.x, p.y, p.z}; }

// Builds the net of one piece and appends it to the mesh. It keeps references to the parts,
// shapes, pieces and settings, which must outlive it.
class PieceBuilder {
 public:
  PieceBuilder(const Figure& figure, const std::vector<Shape>& shapes, const Piece& body, const Piece& piece,
               const BodySettings& settings, bool half)
      : parts_(figure.Parts()),
        shapes_(shapes),
        body_(body),
        piece_(piece),
        settings_(settings),
        apart_(parts_[piece[0]].kind == BodyPart::Kind::kApart),
        half_(half && !apart_),
        surface_(parts_, piece),
        paint_(figure, piece),
        skin_(figure, piece),
        dents_(parts_, piece) {
    // One change for each shape, in the order of shapes_, as both are read with the same index.
    for (const Shape& shape : shapes_) changes_.emplace_back(parts_, shape.parts, piece_);
  }

  // Vertices are shared between triangles of one region. Where regions meet, a corner is written
  // once for each, so that colours don't run into each other.
  void AddTo(MeshLists& mesh) {
    MakeNet();
    std::map<std::tuple<int, int, bool>, uint32_t> known;
    for (bool left : {false, true}) {
      if (left && !half_) break;
      for (const Net::Triangle& triangle : net_.triangles) {
        int region = RegionOn(left, triangle.region);
        Dents::Set in = dents_.At(OnSide(left, net_.Middle(triangle)));
        for (int i = 0; i < 3; ++i) {
          // Mirroring turns a triangle inside out, so the left side takes its corners in reverse.
          int corner = triangle.corner[left ? 2 - i : i];
          // Corners on the seam count as unmirrored on both sides, so the halves share them and no
          // gap can open.
          bool mirrored = left && !OnSeam(net_.places[corner]);
          auto [at, fresh] =
              known.try_emplace({corner, region, mirrored}, static_cast<uint32_t>(mesh.positions.size()));
          // The number stored above is the mesh's size before this call, which is the very index
          // AddVertex fills.
          if (fresh) AddVertex(mesh, OnSide(left, net_.places[corner]), region, in);
          mesh.triangles[0].push_back(at->second);
        }
      }
    }
  }

 private:
  // Regions of both sides are kept in one number.
  static constexpr int kOtherSide = 4096;
  // One half net serves both sides, so it must be cut wherever either side's paint changes. Region
  // 3 here and 5 on the mirrored side make 3 + 5 * 4096 = 20483; RegionOn gets 3 back as the
  // remainder and 5 by division. Regions must stay below 4096.
  int Region(const Vector3& p, bool painted) const {
    int region = paint_.Region(p, painted);
    return half_ ? region + kOtherSide * paint_.Region(Flipped(p), painted) : region;
  }
  int RegionOn(bool left, int region) const {
    if (!half_) return region;
    return left ? region / kOtherSide : region % kOtherSide;
  }
  static Vector3 OnSide(bool left, const Vector3& p) { return left ? Flipped(p) : p; }
  // An exact comparison, which holds because MakeNet's onto sets x back to 0 for places on the
  // seam.
  bool OnSeam(const Vector3& p) const { return half_ && p.x == 0; }

  // Small things need finer ones.
  float Cell() const {
    // A painted thing apart whose smallest side is 0.08 gets cells of 0.08 / 16 = 0.005 instead of
    // the usual 0.03.
    Vector3 size = surface_.Box().Size();
    float cells = apart_ ? (piece_.size() > 1 ? 16.0f : 8.0f) : 5.0f;
    return std::min(settings_.cell, std::min({size.x, size.y, size.z}) / cells);
  }

  // The order matters: edges near paint are made short first, then cut at the outlines, and only
  // then does each triangle get its region from its middle. A ball's regular net needs no reducing
  // or tidying.
  void MakeNet() {
    bool ball = apart_ && parts_[piece_[0]].form == BodyPart::Form::kBall;
    Onto onto = [&](const Vector3& p) {
      Vector3 place = surface_.Onto(p, 2, 0.02f);
      // Without this a seam place could drift off the plane and the halves would no longer meet.
      if (OnSeam(p)) place.x = 0;
      return place;
    };
    if (ball) {
      net_ = NetOfBall(parts_[piece_[0]], settings_.error);
    } else {
      net_ = NetOfSurface(surface_, Cell(), half_);
      Relax(net_, surface_, 4, half_);
      // The second pass runs only if the first returned true.
      SplitCurves(net_, surface_, settings_.error, onto) &&
          SplitCurves(net_, surface_, settings_.error, onto);
    }
    SplitAtPaint(onto);
    if (!ball) CutRegions(net_, [&](const Vector3& p) { return Region(p, false); });
    CutPaint(onto);
    RegionAt region = [&](const Vector3& p) { return Region(p, true); };
    for (Net::Triangle& triangle : net_.triangles) triangle.region = region(net_.Middle(triangle));
    if (!ball) {
      NetReducer::LookAt look = [&](const Vector3& p) { return LookAt(p); };
      NetReducer(net_, half_, apart_ ? settings_.error * 0.7f : settings_.error, settings_.longest, look,
                 onto)
          .Run();
      Tidy(net_, 5, half_, onto, region);
    }
    if (apart_) DropHidden();
  }

  // Edges that are long beside a small painted thing whose outline is near.
  void SplitAtPaint(const Onto& onto) {
    // For paint 0.1 across, edges up to 0.015 are left alone. An outline that crosses an edge is
    // at most half its length from the middle, so 0.6 catches it with some to spare.
    auto tooLong = [&](int a, int b) {
      Vector3 middle = (net_.places[a] + net_.places[b]) / 2;
      float length = (net_.places[a] - net_.places[b]).Length();
      return std::any_of(piece_.begin(), piece_.end(), [&](int i) {
        const BodyPart& paint = parts_[i];
        if (!paint.IsPainted() || paint.soft > 0 || paint.form == BodyPart::Form::kTube) return false;
        if (length <= std::max(0.006f, std::min(paint.size.x, paint.size.y) * 0.15f)) return false;
        return std::abs(paint.Distance(middle)) < length * 0.6f ||
               (half_ && std::abs(paint.Distance(Flipped(middle))) < length * 0.6f);
      });
    };
    // Three rounds of halving bring an edge down to an eighth at most.
    for (int round = 0; round < 3; ++round)
      if (!SplitEdges(net_, tooLong, onto)) return;
  }

  void CutPaint(const Onto& onto) {
    std::vector<uint8_t> held;
    for (int i : piece_) {
      const BodyPart& paint = parts_[i];
      if (!paint.IsPainted() || paint.soft > 0) continue;
      CutAlong(
          net_, [&](const Vector3& p) { return paint.Distance(p); }, onto, held);
      // Paint that sits off the middle or is turned, and has no twin, looks different on the other
      // side. The half net is then cut along its mirror image too.
      bool uneven = !paint.mirror && (paint.at.x != 0 || paint.turn.SqrLength() > 0);
      if (half_ && uneven)
        CutAlong(
            net_, [&](const Vector3& p) { return paint.Distance(Flipped(p)); }, onto, held);
    }
  }

  // Tells the reducer what must survive at a place: where it lies at rest and in each shape, and
  // for the body also its weights, its colour if the paint runs together, and how the shapes move
  // it.
  NetReducer::Look LookAt(const Vector3& p) const {
    Dents::Set in = dents_.At(p);
    NetReducer::Look look;
    look.spots.push_back(dents_.Press(parts_, p, in, dents_.Depth(p)));
    if (apart_) return look;
    look.values = skin_.Weights(p);
    if (paint_.RunsTogether()) {
      Color color = paint_.At(0, p) * 4;
      look.values.insert(look.values.end(), {color.r, color.g, color.b});
    }
    float distance = surface_.Distance(p);
    for (size_t s = 0; s < shapes_.size(); ++s) {
      AddShapeTo(look, s, p, in, distance);
      // An uneven shape moves the two sides differently, so the half net is judged at the mirrored
      // place as well.
      if (half_ && !shapes_[s].even) AddShapeTo(look, s, Flipped(p), in, distance);
    }
    return look;
  }

  void AddShapeTo(NetReducer::Look& look, size_t shape, const Vector3& p, Dents::Set in,
                  float distance) const {
    const BodyParts& parts = shapes_[shape].parts;
    Surface changed(parts, piece_);
    Vector3 way = changes_[shape].Way(p);
    // Nothing moves here, so the rest spot stands in and the walk onto the changed surface is
    // spared.
    if (way.SqrLength() < 1e-7f && std::abs(changed.Distance(p) - distance) < 1e-4f) {
      look.spots.push_back(look.spots[0]);
      return;
    }
    look.spots.push_back(dents_.Press(parts, changed.Onto(p + way, 2), in, dents_.Depth(p)));
    Vector3 moved = look.spots.back().place - p;
    look.values.insert(look.values.end(), {moved.x, moved.y, moved.z});
  }

  // What lies within the body, at rest and in every shape.
  void DropHidden() {
    std::vector<uint8_t> hidden;
    for (const Vector3& place : net_.places) {
      bool isHidden = Surface(parts_, body_).Distance(place) < -0.02f;
      for (size_t s = 0; s < shapes_.size() && isHidden; ++s)
        isHidden = Surface(shapes_[s].parts, body_).Distance(place + changes_[s].Way(place)) < -0.02f;
      hidden.push_back(isHidden);
    }
    // A triangle goes only when all three corners are hidden, so those that pass through the
    // body's skin stay. Its places remain in the net but never become vertices, since AddTo writes
    // only corners of triangles.
    std::erase_if(net_.triangles, [&](const Net::Triangle& t) {
      return std::all_of(t.corner, t.corner + 3, [&](int corner) { return hidden[corner]; });
    });
  }

  void AddVertex(MeshLists& mesh, const Vector3& p, int region, Dents::Set in) const {
    float depth = dents_.Depth(p);
    SurfaceSpot rest = dents_.Press(parts_, p, in, depth);
    // Both halves share this vertex; a normal leaning to one side would show as a crease down the
    // middle.
    if (OnSeam(p)) rest.normal = Vector3(0, rest.normal.y, rest.normal.z).Normalized();
    mesh.positions.push_back(rest.place);
    mesh.normals.push_back(rest.normal);
    mesh.colors.push_back(Color32(paint_.At(region, p)));
    mesh.boneWeights.push_back(Skin::Strongest(skin_.Weights(p)));
    for (size_t s = 0; s < shapes_.size(); ++s) {
      Surface changed(shapes_[s].parts, piece_);
      Vector3 way = changes_[s].Way(p);
      // Blend shapes list only the vertices they move. On the body the surface itself may have
      // shifted although the place has no way to go, so its distance is checked too.
      if (way.SqrLength() <= 1e-8f && (apart_ || std::abs(changed.Distance(p)) <= 0.002f)) continue;
      Vector3 goal = apart_ ? p + way : changed.Onto(p + way, 6);
      SurfaceSpot spot = dents_.Press(shapes_[s].parts, goal, in, depth);
      BlendShape& shape = mesh.blendShapes[s];
      // The vertex was pushed above, so its index is one less than the size.
      shape.vertices.push_back(static_cast<uint32_t>(mesh.positions.size()) - 1);
      shape.positions.push_back(spot.place - rest.place);
      shape.normals.push_back(spot.normal - rest.normal);
    }
  }

  const BodyParts& parts_;
  const std::vector<Shape>& shapes_;
  // Members are set up in the order they are declared: apart_ reads parts_ and piece_, and half_
  // reads apart_.
  const Piece &body_, &piece_;
  const BodySettings& settings_;
  bool apart_, half_;
  Surface surface_;
  Paint paint_;
  Skin skin_;
  Dents dents_;
  std::vector<Change> changes_;
  Net net_;
};

}  // namespace

MeshLists BuildBody(const Figure& figure, const std::vector<ShapeText>& written,
                    const BodySettings& settings) {
  MeshLists mesh;
  // Bones are only moved at rest, not turned, so undoing their place is enough.
  for (const Skeleton::Bone& bone : figure.Bones().Bones())
    mesh.bindPoses.push_back(Matrix4::Translate(-bone.at));
  std::vector<Shape> shapes;
  for (const ShapeText& shape : written) {
    BodyParts parts = figure.Shaped(shape.changes);
    // Parts may look even while the changes name one side; such a shape is still handled as
    // uneven.
    bool even = IsEven(parts) && !figure.NamesOneSide(shape.changes);
    shapes.push_back({std::move(parts), even});
    mesh.blendShapes.push_back({shape.name, {}, {}, {}});
  }
  std::vector<Piece> pieces = PiecesOf(figure.Parts());
  // The half net is used only if the whole figure is even at rest. Uneven shapes don't prevent it,
  // as each side's vertices get their own offsets.
  bool half = IsEven(figure.Parts());
  for (const Piece& piece : pieces)
    if (!piece.empty()) PieceBuilder(figure, shapes, pieces[0], piece, settings, half).AddTo(mesh);
  return mesh;
}

}  // namespace Toolkit::BodyBuild
