#pragma once
// Thrown when a content file is missing, damaged or not what it should be.
#include <stdexcept>

namespace engine {

class ContentError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

}  // namespace engine
