#pragma once
// How a part written as text is repeated: "around y 6" turns it about an axis through the origin, "repeat 4
// by 0.5,0,0" sets one beside the other.
#include <string>
#include <vector>

#include "toolkit/words/Words.h"

namespace Toolkit {

struct Copies {
  int count = 1;
  engine::Vector3 axis{1, 0, 0}, step;

  // Takes a word and its values if it is one of these.
  bool Read(const std::string& word, Words& words) {
    if (word == "around") {
      const std::string& name = words.Next();
      if (name != "x" && name != "y" && name != "z") throw std::invalid_argument("around needs x, y or z");
      axis = {name == "x" ? 1.0f : 0.0f, name == "y" ? 1.0f : 0.0f, name == "z" ? 1.0f : 0.0f};
      step = {};
    } else if (word != "repeat") {
      return false;
    }
    count = words.Whole();
    if (count < 1 || count > 500) throw std::invalid_argument("a part can be there 1 to 500 times");
    if (word == "repeat") {
      if (words.Next() != "by") throw std::invalid_argument("repeat needs a step: repeat 4 by 0.5,0,0");
      step = words.Triple();
      axis = {};
    }
    return true;
  }
  engine::Vector3 Offset(int copy) const { return step * static_cast<float>(copy); }
  engine::Quaternion Turn(int copy) const {
    return engine::Quaternion::Euler(axis * (360.0f * static_cast<float>(copy) / static_cast<float>(count)));
  }
};

}  // namespace Toolkit
