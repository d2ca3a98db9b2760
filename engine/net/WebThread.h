#pragma once
// Carries out all requests, on one thread of its own.
#include <memory>

namespace engine {

struct Transfer;

class WebThread {
 public:
  static void Add(std::shared_ptr<Transfer> transfer);
  static void Wake();  // one was given up
  // Until one ends. Not when there is none, and not for servers that keep silent.
  static void WaitForOne(float seconds);
};

}  // namespace engine
