#pragma once
// What is drawn at this moment, for the files of this folder.
#include <string>

#include "engine/render/Painter.h"

namespace engine {

class Camera;

class Drawing {
 public:
  // While one lives, immediate draws go there. They may be nested.
  class Scope {
   public:
    explicit Scope(Viewpoint at);
    ~Scope();
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;
  };
  // The draws for one frame that this camera sees.
  static void AddOnce(DrawList& list, const Camera& camera);
  // For Graphics::DrawsToText.
  static void Note(const std::string& title, const DrawList& list);
};

}  // namespace engine
