#include "toolkit/bodies/build/Skeleton.h"

#include <stdexcept>

#include "toolkit/words/Words.h"

namespace Toolkit::BodyBuild {

using engine::Vector3;

// What bones and sockets are written with.
struct Skeleton::Line {
  std::string name, parent;
  Vector3 at, turn;
  std::vector<Vector3> along;
  std::vector<std::string>
      links;  // names of their own for the links after the first: the last words of a line
  float size = 1;
  bool mirror = false;

  explicit Line(std::string_view text) {
    Words words(text);
    name = words.Next();
    while (words.More()) {
      const std::string& word = words.Next();
      if (word == "on")
        parent = words.Next();
      else if (word == "at")
        at = words.Triple();
      else if (word == "turn")
        turn = words.Triple();
      else if (word == "size")
        size = words.Number();
      else if (word == "along")
        along = words.Triples();
      else if (word == "links")
        while (words.More()) links.push_back(words.Next());
      else if (word == "mirror")
        mirror = true;
      else
        throw std::invalid_argument("a bone can't be \"" + word + "\"");
    }
    if (along.size() == 1) throw std::invalid_argument("a chain needs two places at least");
  }
};

static Vector3 OnSide(const Vector3& place, bool left) {
  return left ? Vector3(-place.x, place.y, place.z) : place;
}

static std::string Sided(const std::string& name, bool mirror, bool left) {
  return !mirror ? name : (left ? "Left" : "Right") + name;
}

int Skeleton::Find(std::string_view name) const {
  for (size_t i = 0; i < bones_.size(); ++i)
    if (bones_[i].name == name) return static_cast<int>(i);
  return -1;
}

int Skeleton::Find(const std::string& name, bool left) const {
  int bone = Find(name);
  if (bone < 0) bone = Find(Sided(name, true, left));
  if (bone < 0) throw std::invalid_argument("there is no bone " + name);
  return bone;
}

void Skeleton::AddBone(std::string_view text) {
  Line line(text);
  for (bool left : {false, true}) {
    if (left && !line.mirror) break;
    std::string name = Sided(line.name, line.mirror, left);
    if (Find(name) >= 0) throw std::invalid_argument("there is a second bone " + name);
    int parent = line.parent.empty() ? -1 : Find(line.parent, left);
    if (line.along.empty())
      bones_.push_back({name, parent, OnSide(line.at, left)});
    else
      AddChain(line, name, parent, left);
  }
}

void Skeleton::AddChain(const Line& line, const std::string& name, int parent, bool left) {
  Chain chain{parent, {}, {}};
  for (const Vector3& joint : line.along) chain.joints.push_back(OnSide(joint, left));
  for (size_t i = 0; i + 1 < line.along.size(); ++i) {
    std::string own = name + (i ? std::to_string(i + 1) : "");
    if (i && i <= line.links.size()) own = Sided(line.links[i - 1], line.mirror, left);
    chain.bones.push_back(static_cast<int>(bones_.size()));
    bones_.push_back({own, parent, chain.joints[i], static_cast<int>(chains_.size()), static_cast<int>(i)});
    parent = chain.bones.back();
  }
  chains_.push_back(std::move(chain));
}

void Skeleton::AddSocket(std::string_view text) {
  Line line(text);
  for (bool left : {false, true}) {
    if (left && !line.mirror) break;
    Vector3 turn = left ? Vector3(line.turn.x, -line.turn.y, -line.turn.z) : line.turn;
    sockets_.push_back({Sided(line.name, line.mirror, left), Find(line.parent, left), OnSide(line.at, left),
                        turn, line.size});
  }
}

// --- Stored, without the sockets: they are objects then

void Skeleton::Write(engine::ByteWriter& out) const {
  out.Number(bones_.size());
  for (const Bone& bone : bones_) {
    out.Text(bone.name);
    out.Signed(bone.parent);
    out.Raw(bone.at);
    out.Signed(bone.chain);
    out.Signed(bone.link);
  }
  out.Number(chains_.size());
  for (const Chain& chain : chains_) {
    out.Signed(chain.parent);
    out.Number(chain.bones.size());
    for (int bone : chain.bones) out.Signed(bone);
    for (const Vector3& joint : chain.joints) out.Raw(joint);
  }
}

void Skeleton::Read(engine::ByteReader& in) {
  bones_.resize(in.Count());
  int count = static_cast<int>(bones_.size());
  auto index = [&](int least, int end) {
    int64_t value = in.Signed();
    if (value < least || value >= end) engine::ByteReader::Damaged();
    return static_cast<int>(value);
  };
  for (int i = 0; i < count; ++i) {
    Bone& bone = bones_[i];
    bone.name = in.Text();
    bone.parent = index(-1, i);
    bone.at = in.Raw<Vector3>();
    bone.chain = index(-1, count);
    bone.link = index(0, count);
  }
  chains_.resize(in.Count());
  for (Chain& chain : chains_) {
    chain.parent = index(-1, count);
    chain.bones.resize(in.Count());
    for (int& bone : chain.bones) bone = index(0, count);
    chain.joints.resize(chain.bones.size() + 1);
    for (Vector3& joint : chain.joints) joint = in.Raw<Vector3>();
  }
  for (const Bone& bone : bones_)
    if (bone.chain >= static_cast<int>(chains_.size())) engine::ByteReader::Damaged();
}

}  // namespace Toolkit::BodyBuild
