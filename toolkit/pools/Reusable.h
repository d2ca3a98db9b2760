#pragma once
// Counts who still needs a pooled object.

namespace Toolkit {

class Reusable {
 public:
  void Retain() { ++retainCount_; }
  void Unretain() { --retainCount_; }
  int GetRetainCount() const { return retainCount_; }

 protected:
  int retainCount_ = 0;
};

}  // namespace Toolkit
