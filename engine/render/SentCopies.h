#pragma once
// Which of their smaller copies the GPU has of pictures: where one is drawn scaled down, and the GPU's memory is
// the app's own, the larger ones needn't be there. Inside this folder only.
namespace engine {

class Texture;

class SentCopies {
 public:
  // A draw that comes next wants the picture itself (0), or one of its copies: 1 is half as large, 2 a quarter.
  // Most draws read smaller ones, too. Who doesn't say anything gets all.
  static void Want(const Texture& texture, int copy, bool andSmaller = true);
  static int Wanted(const Texture& texture);         // the largest, by any draw
  static bool WantsSmaller(const Texture& texture);  // than that one
  static bool Lacks(const Texture& texture);         // one that is wanted
  static void NoteSent(const Texture& texture, int copy, bool andSmaller);
  static void Forget(const Texture& texture);
  // Whether nobody has wanted the largest that was sent for so many frames.
  static bool IsTooMuch(const Texture& texture, int frames);
};

}  // namespace engine
