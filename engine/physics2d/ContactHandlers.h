#pragma once
// What the contact interfaces of both physics worlds have in common: worlds without a listener skip the
// search for one.
#include <cstdint>

namespace engine {

struct ContactHandlerCount {
  static inline int alive = 0;
  static inline uint32_t version = 1;  // grows with every new handler
};

template <class Interface>
class CountedContactHandler {
 public:
  CountedContactHandler(const CountedContactHandler&) = delete;
  CountedContactHandler& operator=(const CountedContactHandler&) = delete;

 protected:
  CountedContactHandler() {
    ++ContactHandlerCount::alive;
    ++ContactHandlerCount::version;
  }
  virtual ~CountedContactHandler() { --ContactHandlerCount::alive; }
};

}  // namespace engine
