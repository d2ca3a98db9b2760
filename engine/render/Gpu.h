#pragma once
// The graphics context, for the files of this folder.
#include <GLES3/gl3.h>

#include <utility>

namespace engine {

// Counted up with every context that is made; 0 while there is none.
int GpuContext();

// Whether the processor does the drawing: then pixels are dear.
bool GpuIsSoftware();

// Counted up by whatever changes the fixed state beside the painter, which then sends all of its own again.
inline int& GpuDisturbances() {
  static int count = 0;
  return count;
}

// Names are worth nothing once their context is gone.
struct GpuName {
  GLuint name = 0;
  int context = 0;
  bool Valid() const { return name != 0 && context == GpuContext(); }
  void Set(GLuint made) {
    name = made;
    context = GpuContext();
  }
  GLuint Take() {
    bool valid = Valid();
    GLuint taken = std::exchange(name, 0);
    return valid ? taken : 0;
  }
};

// Fills the bound buffer, which stays as it is when it is large enough: fresh memory costs more than the
// copy.
inline void FillBuffer(GLenum target, size_t& capacity, const void* data, size_t size) {
  if (size > capacity) {
    capacity = capacity == 0 ? size : size + size / 4;
    glBufferData(target, static_cast<GLsizeiptr>(capacity), nullptr, GL_DYNAMIC_DRAW);
  }
  if (size > 0 && data) glBufferSubData(target, 0, static_cast<GLsizeiptr>(size), data);
}

// Uploads bind here, so that they disturb no picture that is being drawn with.
inline constexpr int kUploadUnit = 15;

}  // namespace engine
