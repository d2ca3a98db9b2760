#pragma once
// Counts who still needs a pooled object.

namespace Toolkit {

class Reusable {
 public:
  void Retain() { ++_retainCount; }
  void Unretain() { --_retainCount; }
  int GetRetainCount() const { return _retainCount; }

 protected:
  int _retainCount = 0;
};

}  // namespace Toolkit
