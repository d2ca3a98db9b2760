#include "toolkit/bodies/build/Figure.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"
#include "toolkit/bodies/build/Surface.h"

namespace Toolkit::BodyBuild {

using namespace engine;

Figure::Figure(Skeleton skeleton, BodyParts written) : skeleton_(std::move(skeleton)) {
  if (skeleton_.Bones().empty()) throw std::invalid_argument("a figure needs a bone");
  WriteBothSides(std::move(written));
  FindHolders();
  FindMelted();
  parts_ = Prepared(written_);
}

void Figure::WriteBothSides(BodyParts written) {
  const BodyPart* holder = nullptr;
  for (BodyPart& part : written) {
    if (part.inside) {
      if (!holder) throw std::invalid_argument("nothing stands above what is painted inside");
      part.mirror = holder->mirror;
      part.bone = holder->bone;
    } else {
      holder = &part;
    }
    if (skeleton_.IsPair(part.bone)) part.mirror = true;
    if (part.form == BodyPart::Form::kTube && part.line.empty()) {
      int chain = skeleton_.Bones()[skeleton_.Find(part.bone, false)].chain;
      if (chain < 0) throw std::invalid_argument("a tube needs a line, as " + part.bone + " is no chain");
      part.line = skeleton_.Chains()[chain].joints;
    }
    if (part.form == BodyPart::Form::kTube && (part.line.size() < 2 || part.wide.empty()))
      throw std::invalid_argument("a tube needs two places and a radius at least");
    for (bool left : {false, true}) {
      if (left && !part.mirror) break;
      written_.push_back(part);
      written_.back().flipped = left;
    }
  }
}

void Figure::FindHolders() {
  for (int i = 0; i < static_cast<int>(written_.size()); ++i) {
    if (!written_[i].inside) continue;
    int holder = i - 1;
    while (written_[holder].inside ||
           (written_[holder].mirror && written_[holder].flipped != written_[i].flipped))
      --holder;
    written_[i].holder = holder;
  }
}

// Parts of one colour that are blended widely are one for who paints them.
void Figure::FindMelted() {
  using Kind = BodyPart::Kind;
  for (int i = 0; i < static_cast<int>(written_.size()); ++i) {
    BodyPart& part = written_[i];
    if (part.kind != Kind::kSolid || part.blend < 0.2f) continue;
    for (int j = i - 1; j >= 0; --j) {
      BodyPart& above = written_[j];
      if (above.kind != Kind::kSolid || !(above.color == part.color)) continue;
      if (above.melted < 0) above.melted = j;
      part.melted = above.melted;
      break;
    }
  }
}

// Onto the body, seen from the front.
static void LayOnBody(BodyPart& part, const Surface& body) {
  Vector3 place(part.at.x, part.at.y, 3);
  for (int i = 0; i < 300; ++i) {
    float distance = body.Distance(part.Side(place));
    if (distance < 0.0005f || place.z < -3) break;
    place.z -= distance * 0.8f;
  }
  Vector3 outward = part.Side(body.Slope(part.Side(place), 0.02f).Normalized());
  part.at = place + outward * part.out;
  part.SetTurn(Quaternion::LookRotation(outward) * Quaternion::Euler(part.turn));
  part.MeasureReach();
}

static void LayInside(BodyPart& part, const BodyPart& holder) {
  part.partOfHolder = part.at;
  part.sizeOfHolder = part.size;
  if (part.same && part.flipped) part.partOfHolder.x = -part.partOfHolder.x;
  auto light = [](const Color& color) { return color.r + color.g + color.b; };
  // On closed eyes only what is darker can still be seen.
  if (holder.shut > 0 && light(part.color) >= light(holder.color))
    part.sizeOfHolder = part.sizeOfHolder * (1.001f - holder.shut);
  Vector3 offset = Scale(part.partOfHolder, holder.size);
  part.at = holder.at + holder.turned * Vector3(offset.x, offset.y + holder.bow * offset.x * offset.x, 0);
  part.size = {part.sizeOfHolder.x * holder.size.x, part.sizeOfHolder.y * holder.size.y, 0};
  part.stamp = true;
  part.SetTurn(holder.turned * Quaternion::Euler(part.turn));
  part.MeasureReach();
}

BodyParts Figure::Prepared(BodyParts parts) const {
  std::vector<int> body;
  for (int i = 0; i < static_cast<int>(parts.size()); ++i) {
    BodyPart& part = parts[i];
    part.Prepare();
    part.boneIndex = skeleton_.Find(part.bone, part.flipped);
    const Skeleton::Bone& bone = skeleton_.Bones()[part.boneIndex];
    part.chain = bone.link == 0 ? bone.chain : -1;
    if (part.IsBody()) body.push_back(i);
  }
  for (BodyPart& part : parts) {
    if (part.kind == BodyPart::Kind::kApart && part.form != BodyPart::Form::kTube &&
        (part.onBody || part.lifted)) {
      if (body.empty()) throw std::invalid_argument("there is no body to lie on: \"at\" needs three numbers");
      LayOnBody(part, Surface(parts, body));
    }
    if (part.inside) LayInside(part, parts[part.holder]);
  }
  return parts;
}

BodyParts Figure::Shaped(const std::string& changes) const {
  BodyParts changed = written_;
  for (const std::string& change : Split(changes, ';')) {
    if (Trim(change).empty()) continue;
    std::string name = Words(change).Next();
    bool found = false;
    for (BodyPart& part : changed) {
      if (part.name.empty()) continue;
      if (part.name != name && !(part.mirror && (part.flipped ? "Left" : "Right") + part.name == name))
        continue;
      Words words(change);
      words.Next();
      part.ReadWords(words);
      found = true;
    }
    if (!found) throw std::invalid_argument("there is no part " + name);
  }
  return Prepared(std::move(changed));
}

bool Figure::NamesOneSide(const std::string& changes) const {
  for (const std::string& change : Split(changes, ';'))
    for (const BodyPart& part : written_)
      if (part.mirror && !part.name.empty() &&
          Trim(change).starts_with((part.flipped ? "Left" : "Right") + part.name + " "))
        return true;
  return false;
}

bool IsEven(const BodyParts& parts) {
  return std::all_of(parts.begin(), parts.end(), [](const BodyPart& part) {
    if (!part.IsBody() || part.mirror) return true;
    return std::abs(part.at.x) <= 1e-5f && part.turn.y == 0 && part.turn.z == 0 &&
           std::all_of(part.line.begin(), part.line.end(),
                       [](const Vector3& joint) { return std::abs(joint.x) <= 1e-5f; });
  });
}

}  // namespace Toolkit::BodyBuild
