#pragma once
// The bones and sockets of a written figure. They have no rotation at rest, unless a socket is turned.
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/core/Math.h"

namespace Toolkit::BodyBuild {

class Skeleton {
 public:
  struct Bone {
    std::string name;
    int parent = -1;
    engine::Vector3 at;  // in the figure's space
    int chain = -1;
    int link = 0;
  };
  // Bones that were written as one line: they have a joint more than links.
  struct Chain {
    int parent = -1;
    std::vector<engine::Vector3> joints;
    std::vector<int> bones;
  };
  struct Socket {
    std::string name;
    int bone = -1;
    engine::Vector3 at, turn;
    float size = 1;  // of what is put there
  };

  // "Ear on Head along 0.2,1,0 0.3,1.4,0 0.3,1.6,0 mirror links EarTip", "Hat on Head at 0,2,0 size 0.5".
  // Throws std::invalid_argument.
  void AddBone(std::string_view line);
  void AddSocket(std::string_view line);
  void Write(engine::ByteWriter& out) const;
  void Read(engine::ByteReader& in);  // throws ContentError

  const std::vector<Bone>& Bones() const { return bones_; }
  const std::vector<Chain>& Chains() const { return chains_; }
  const std::vector<Socket>& Sockets() const { return sockets_; }

  int Find(std::string_view name) const;
  // The one of a mirrored pair, when the name alone means both.
  int Find(const std::string& name, bool left) const;
  bool IsPair(const std::string& name) const { return Find(name) < 0 && Find("Right" + name) >= 0; }
  // Whether both belong to one bone or one chain.
  bool Together(int a, int b) const {
    return a == b || (bones_[a].chain >= 0 && bones_[a].chain == bones_[b].chain);
  }

 private:
  struct Line;
  void AddChain(const Line& line, const std::string& name, int parent, bool left);
  std::vector<Bone> bones_;
  std::vector<Chain> chains_;
  std::vector<Socket> sockets_;
};

}  // namespace Toolkit::BodyBuild
