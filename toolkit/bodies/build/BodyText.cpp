#include "toolkit/bodies/build/BodyText.h"

#include <algorithm>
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

static Vector3 FindMouth(const Figure& figure) {
  const Skeleton& skeleton = figure.Bones();
  int head = skeleton.Find("Head");
  Vector3 mouth;
  for (const BodyPart& part : figure.Parts()) {
    if (part.name.find("Mouth") == std::string::npos && part.name.find("Beak") == std::string::npos) continue;
    head = part.boneIndex;
    mouth = {0, part.at.y, 0};
    break;
  }
  head = std::max(head, 0);
  if (mouth == Vector3()) mouth = skeleton.Bones()[head].at + Vector3(0, 0.24f, 0);
  mouth.z = -1e9f;
  for (const BodyPart& part : figure.Parts())
    if (part.kind == BodyPart::Kind::kSolid && part.boneIndex == head)
      mouth.z = std::max(mouth.z, part.Box().Max().z * 0.9f);
  if (mouth.z < -1e8f) mouth.z = skeleton.Bones()[head].at.z + 0.44f;
  return mouth;
}

BodyText::Built BodyText::Build() const {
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
    Figure figure(skeleton, written);
    return {BuildBody(figure, changes, {cell, error, longest}), FindMouth(figure)};
  } catch (const std::invalid_argument& e) {
    throw std::runtime_error(std::string("The figure can't be made: ") + e.what() + ".");
  }
}

}  // namespace Toolkit::BodyBuild
