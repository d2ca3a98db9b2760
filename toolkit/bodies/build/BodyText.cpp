#include "toolkit/bodies/build/BodyText.h"

#include <stdexcept>

#include "toolkit/bodies/build/BodyBuilder.h"

namespace Toolkit::BodyBuild {

using namespace engine;

template <class F>
static void ForEach(const std::vector<BodyText::Line>& lines, const F& read) {
  for (const BodyText::Line& line : lines) {
    try {
      read(line.text);
    } catch (const std::invalid_argument& e) {
      throw std::runtime_error("\"" + line.text + "\" can't be read: " + e.what() + ".");
    }
  }
}

Skeleton BodyText::ReadSkeleton() const {
  Skeleton skeleton;
  ForEach(bones, [&](const std::string& line) { skeleton.AddBone(line); });
  ForEach(sockets, [&](const std::string& line) { skeleton.AddSocket(line); });
  return skeleton;
}

// "A5663F F1F5FF": another coat. Eyes and what is painted inside of things keep their colours.
static void Recolor(BodyParts& parts, const std::string& line) {
  Words words(line);
  Color from = words.Color(), to = words.Color();
  for (BodyPart& part : parts) {
    if (part.name == "Eye" || part.inside) continue;
    for (Color* color : {&part.color, &part.stripeColor})
      if (*color == from) *color = to;
  }
}

MeshLists BodyText::Build() const {
  Skeleton skeleton = ReadSkeleton();
  BodyParts written;
  ForEach(parts, [&](const std::string& line) { written.push_back(BodyPart::Read(line)); });
  ForEach(colors, [&](const std::string& line) { Recolor(written, line); });
  std::vector<ShapeText> changes;
  ForEach(shapes, [&](const std::string& line) {
    size_t colon = line.find(": ");
    if (colon == std::string::npos)
      throw std::invalid_argument("a shape needs a name and its changes, \"Blink: Eye shut\"");
    changes.push_back({line.substr(0, colon), line.substr(colon + 2)});
  });
  try {
    return BuildBody(Figure(skeleton, written), changes, {cell, error, longest});
  } catch (const std::invalid_argument& e) {
    throw std::runtime_error(std::string("The figure can't be made: ") + e.what() + ".");
  }
}

}  // namespace Toolkit::BodyBuild
