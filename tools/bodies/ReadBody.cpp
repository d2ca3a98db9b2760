/*
 * Reads a figure's text with its base first, so that what the file says itself replaces what it
 * inherits. An error in a base keeps the base's file name, as the outer call catches YAML errors
 * only.
 */
#include "tools/bodies/ReadBody.h"

#include <yaml-cpp/yaml.h>

#include <filesystem>
#include <stdexcept>

#include "tools/author/Items.h"

using Toolkit::BodyBuild::BodyText;

// A missing list keeps the inherited lines; a list that is there replaces them all.
static void ReadLines(const YAML::Node& list, std::vector<BodyText::Line>& lines) {
  if (!list) return;
  lines.clear();
  for (const YAML::Node& item : author::Items(list)) {
    if (item.IsMap())  // "- Blink: Eye shut"
      lines.push_back({item.begin()->first.Scalar() + ": " + item.begin()->second.Scalar()});
    else
      lines.push_back({item.Scalar()});
  }
}

BodyText ReadBody(const std::string& file) {
  try {
    const YAML::Node text = YAML::LoadFile(file);
    BodyText body;
    if (text["base"]) body = ReadBody(std::filesystem::path(file).parent_path() / text["base"].Scalar());
    ReadLines(text["bones"], body.bones);
    ReadLines(text["sockets"], body.sockets);
    ReadLines(text["parts"], body.parts);
    ReadLines(text["shapes"], body.shapes);
    ReadLines(text["colors"], body.colors);
    // The inherited number stays when the key is missing or its value cannot be read as a number.
    body.cell = text["cell"].as<float>(body.cell);
    body.error = text["error"].as<float>(body.error);
    body.longest = text["longest"].as<float>(body.longest);
    return body;
  } catch (const YAML::Exception& e) {
    // YAML marks count lines from 0, editors from 1.
    throw std::runtime_error(file + ":" + std::to_string(e.mark.line + 1) + ": " + e.msg);
  }
}
