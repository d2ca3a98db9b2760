#pragma once
// What a folder's Pictures.yaml says about its pictures:
//   all: {scale: 1}                       for those that aren't named
//   Panel: {border: [64, 64, 64, 64]}     left, bottom, right and top parts that don't stretch
#include <map>
#include <string>

#include "engine/core/Fields.h"
#include "engine/render/Texture.h"
#include "tools/author/Catalog.h"

namespace engine {}  // namespace engine

namespace author {

struct PictureSettings {
  float scale = 0;                    // pixels a unit of the drawing; 0: as sharp as a full screen needs
  float unitsPerUnit = 100;           // of the drawing, in a world unit
  engine::Vector2 pivot{0.5f, 0.5f};  // a share of the picture, from the bottom left
  engine::Vector4 border;             // in units of the drawing
  engine::FilterMode filter = engine::FilterMode::kBilinear;
  engine::WrapMode wrap = engine::WrapMode::kClamp;
  void Fields(engine::FieldVisitor& f) {
    f("scale", scale), f("unitsPerUnit", unitsPerUnit), f("pivot", pivot), f("border", border),
        f("filter", filter);
    f("wrap", wrap);
  }
};

class AllPictureSettings {
 public:
  explicit AllPictureSettings(const Catalog& catalog);
  const PictureSettings& Of(const Source& picture) const;

 private:
  std::map<std::string, PictureSettings> settings_;  // by path without ending; "folder/" for all of a folder
};

}  // namespace author
