#pragma once
// What all flip-books share: time that passes becomes frames, each shown in its turn, until the last one.

namespace MirelMesh {

class FrameStepper {
 public:
  virtual ~FrameStepper() = default;
  float ElapsedTime = 0;    // towards the next frame
  bool IsComplete = false;  // ran to its end
  bool IsPlaying = false;
  virtual void Stop() = 0;

 protected:
  // A rate that is no positive number moves nothing.
  void Advance(float seconds, float framesPerSecond, int way = 1);
  // At the end, what is left of the way is dropped.
  void Step(int count, int way);
  virtual bool IsAtEnd(int way) const = 0;  // and doesn't start over
  virtual void Turn(int way) = 0;           // shows the next frame, or with -1 the one before
};

}  // namespace MirelMesh
