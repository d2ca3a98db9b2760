#pragma once
// One line of a written figure, read word by word. Everything throws std::invalid_argument with the reason.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Toolkit::BodyBuild {

class Words {
 public:
  explicit Words(std::string_view line);

  bool AtEnd() const { return next_ == words_.size(); }
  const std::string& Next();
  bool NextIs(std::string_view word) const { return !AtEnd() && words_[next_] == word; }
  bool NextIsNumber() const;  // "0.2" or "0,1,0.5"
  bool NextIsColor() const;   // "F98B3A"

  float Number();
  engine::Vector3 Place();                // three numbers
  int Numbers(engine::Vector3& numbers);  // one to three; says how many
  engine::Color Color();
  std::vector<float> AllNumbers();
  std::vector<engine::Vector3> AllPlaces();

 private:
  std::vector<std::string> words_;
  size_t next_ = 0;
};

}  // namespace Toolkit::BodyBuild
