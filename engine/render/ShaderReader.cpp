// Reads the text form of shaders; Shader.h describes it.
#include <algorithm>
#include <span>
#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/render/ShaderSource.h"

namespace engine {

namespace {

struct Word {
  const char* name;
  int value;
};
constexpr Word kBlendFactors[] = {{"zero", 0},
                                  {"one", 1},
                                  {"target", 2},
                                  {"source", 3},
                                  {"one-target", 4},
                                  {"source-alpha", 5},
                                  {"one-source", 6},
                                  {"target-alpha", 7},
                                  {"one-target-alpha", 8},
                                  {"one-source-alpha", 10}};
constexpr Word kCullModes[] = {{"off", 0}, {"front", 1}, {"back", 2}};
constexpr Word kTests[] = {{"off", 0},     {"never", 1},    {"less", 2},   {"equal", 3}, {"lequal", 4},
                           {"greater", 5}, {"notequal", 6}, {"gequal", 7}, {"always", 8}};
constexpr Word kStencilResults[] = {{"keep", 0}, {"zero", 1}, {"replace", 2},
                                    {"more", 3}, {"less", 4}, {"invert", 5}};
constexpr Word kQueues[] = {
    {"background", 1000}, {"solid", 2000}, {"cutout", 2450}, {"transparent", 3000}, {"overlay", 4000}};

struct BlendMode {
  const char* name;
  int source, target;
};
// Source and target are values of kBlendFactors: "alpha" is 5 and 10, thus source-alpha and
// one-source-alpha.
constexpr BlendMode kBlendModes[] = {
    {"none", 1, 0}, {"alpha", 5, 10}, {"add", 5, 1}, {"multiply", 2, 0}, {"premultiplied", 1, 10}};

class Reader {
 public:
  // Keeps only a reference to the file name, so the caller's string must outlive the reader.
  Reader(std::string_view text, const std::string& file) : file_(file), lines_(Split(text, '\n')) {}

  // Good for one call, as the shaders are moved out at the end. ReadCode moves line_ on as well,
  // so this loop meets only lines that belong to no code block.
  std::vector<ShaderSource> Read() {
    for (line_ = 0; line_ < lines_.size(); ++line_) {
      const std::string& line = lines_[line_];
      std::string trimmed = Trim(line);
      if (trimmed.empty() || trimmed[0] == '#') continue;
      if (line[0] == ' ' || line[0] == '\t')
        Fail("code outside of \"vertex:\", \"fragment:\" and \"functions:\"");
      words_.clear();
      // Repeated spaces give empty words; dropping them lets later code look at word[0] without a
      // check.
      for (std::string& word : Split(trimmed, ' '))
        if (!word.empty()) words_.push_back(std::move(word));
      ReadLine(trimmed);
    }
    return std::move(shaders_);
  }

 private:
  [[noreturn]] void Fail(const std::string& what) const {
    throw std::runtime_error(file_ + ":" + std::to_string(line_ + 1) + ": " + what);
  }

  void ReadLine(const std::string& line) {
    const std::string& first = words_[0];
    std::string rest = Trim(line.substr(first.size()));
    if (first == "shader") {
      shaders_.emplace_back();
      shaders_.back().file = file_;
      shaders_.back().names.push_back(rest);
      return;
    }
    if (shaders_.empty()) Fail("a file begins with \"shader\" and a name");
    ShaderSource& shader = shaders_.back();
    // State and code go to the latest pass. A shader begins with one, so "pass" is only needed
    // before the second. Adding a pass may move the others in memory, so this reference must not
    // be used after that.
    ShaderPass& pass = shader.passes.back();
    if (first == "also")
      shader.names.push_back(rest);
    else if (first == "like")
      BeginLike(rest);
    else if (first == "queue")
      shader.queue = Value(1, kQueues).value;
    else if (first == "keywords")
      shader.keywords.insert(shader.keywords.end(), words_.begin() + 1, words_.end());
    else if (first == "share")
      shader.shared.push_back(rest);
    else if (first[0] == '_')
      ReadProperty(shader);
    else if (first == "pass")
      shader.passes.emplace_back();
    else if (first == "blend")
      ReadBlend(pass);
    else if (first == "cull")
      pass.cull = Value(1, kCullModes);
    else if (first == "depth")
      pass.depthTest = Value(1, kTests);
    else if (first == "write")
      ReadWrite(pass);
    else if (first == "stencil") {
      // The empty list leaves only a number or a property here. Without a third word the result is
      // 0, "keep".
      pass.stencilValue = Value(1, {});
      pass.stencilTest = Value(2, kTests);
      pass.stencilResult = words_.size() > 3 ? Value(3, kStencilResults) : ShaderState{0};
    } else if (first == "vertex:")
      ReadCode(pass.vertex);
    else if (first == "fragment:")
      ReadCode(pass.fragment);
    else if (first == "functions:")
      ReadCode(pass.functions);
    else
      Fail("\"" + first + "\" is unknown here");
    // Head tests keyword i as bit i of a 32-bit mask, so the list has to stay within it. Keywords
    // taken over by "like" count too.
    if (shader.keywords.size() > 31) Fail("too many keywords");
  }

  // A word of the list, a number, or a property.
  ShaderState Value(size_t index, std::span<const Word> names) const {
    if (index >= words_.size()) Fail("something is missing after \"" + words_.back() + "\"");
    const std::string& word = words_[index];
    if (word[0] == '_') return {0, PropertyOf(word)};
    for (const Word& name : names)
      if (word == name.name) return {name.value};
    int64_t number;
    // A bare number passes as well: "depth 4" is the same as "depth lequal".
    if (!ParseInt(word, number)) Fail("\"" + word + "\" is unknown here");
    return {static_cast<int>(number)};
  }

  // "blend add" finds 5 and 1, the same as "blend source-alpha one". A lone word that is no mode
  // falls through and fails, as unknown or for its missing second factor.
  void ReadBlend(ShaderPass& pass) {
    if (words_.size() == 2)
      for (const BlendMode& mode : kBlendModes)
        if (words_[1] == mode.name) {
          pass.blendSource = {mode.source};
          pass.blendTarget = {mode.target};
          return;
        }
    pass.blendSource = Value(1, kBlendFactors);
    pass.blendTarget = Value(2, kBlendFactors);
  }

  void ReadWrite(ShaderPass& pass) {
    // The words replace the defaults instead of adding to them: "write depth" turns colour off.
    pass.writesColor = false;
    pass.depthWrite = {0};
    for (size_t i = 1; i < words_.size(); ++i) {
      if (words_[i] == "color")
        pass.writesColor = true;
      else if (words_[i] == "depth")
        pass.depthWrite = {1};
      else if (words_[i][0] == '_')
        pass.depthWrite = {0, PropertyOf(words_[i])};
      else if (words_[i] != "nothing")
        Fail("\"write\" takes color, depth, nothing or a property");
    }
  }

  // Replaces everything but the names, so "like" has to come before the lines that change what it
  // brings.
  void BeginLike(const std::string& name) {
    ShaderSource& shader = shaders_.back();
    const ShaderSource* base = nullptr;
    // The new shader is in the list already and must be skipped. The last match wins, and only
    // first names count here, not those from "also".
    for (const ShaderSource& other : shaders_)
      if (&other != &shader && other.names[0] == name) base = &other;
    Ref<Shader> found;
    if (!base && (found = Shader::Find(name))) base = &found->Source();
    if (!base) Fail("there is no shader \"" + name + "\"");
    std::vector<std::string> names = std::move(shader.names);
    shader = *base;
    shader.names = std::move(names);
  }

  void ReadProperty(ShaderSource& shader) {
    using Kind = ShaderProperty::Kind;
    ShaderProperty property;
    property.id = PropertyOf(words_[0]);
    std::string kind = words_.size() > 1 ? words_[1] : "";
    // "_Tint color 1 0.5" gives (1, 0.5, 0, 0): missing numbers are 0, and those after the fourth
    // are ignored.
    float numbers[4] = {0, 0, 0, 0};
    // These numbers are cast to Kind unchecked, so they must follow its values.
    static constexpr Word kinds[] = {{"float", 0},  {"vector", 1},  {"color", 2},
                                     {"matrix", 3}, {"texture", 4}, {"vectors", 5}};
    auto found =
        std::find_if(std::begin(kinds), std::end(kinds), [&](const Word& w) { return kind == w.name; });
    if (found == std::end(kinds)) Fail("a property is a float, vector, color, matrix, texture or vectors");
    property.kind = static_cast<Kind>(found->value);
    if (property.kind == Kind::kTexture) {
      property.texture = words_.size() > 2 ? words_[2] : "white";
    } else {
      for (size_t i = 2; i < words_.size() && i < 6; ++i) {
        double number;
        if (!ParseFloat(words_[i], number)) Fail("\"" + words_[i] + "\" is no number");
        numbers[i - 2] = static_cast<float>(number);
      }
      property.value = {numbers[0], numbers[1], numbers[2], numbers[3]};
      // "_Lights vectors 8" makes an array of 8; without a number it has one element.
      if (property.kind == Kind::kVectors) property.count = std::max(1, static_cast<int>(numbers[0]));
    }
    for (ShaderProperty& known : shader.properties)
      if (known.id == property.id) {
        // Overwrites in place, so a shader can change a property that it got through "like"
        // without declaring it twice.
        known = property;
        return;
      }
    shader.properties.push_back(property);
  }

  // All lines until the next one that isn't indented.
  void ReadCode(ShaderPass::Code& code) {
    // A block replaces an earlier one of the same pass, also one that came with "like".
    code.text.clear();
    // line_ counts from 0 and stands on the header, so the code begins two higher when counted
    // from 1: index 9 gives 11.
    code.line = static_cast<int>(line_) + 2;
    while (line_ + 1 < lines_.size()) {
      const std::string& next = lines_[line_ + 1];
      // Blank lines stay in the text and keep its line count true. An unindented "#" line ends the
      // block.
      if (!next.empty() && next[0] != ' ' && next[0] != '\t' && next[0] != '\r') break;
      code.text += next + "\n";
      // Stops on the last line of code, as the loop in Read steps on by itself.
      ++line_;
    }
  }

  const std::string& file_;
  std::vector<std::string> lines_, words_;
  size_t line_ = 0;
  std::vector<ShaderSource> shaders_;
};

}  // namespace

std::vector<ShaderSource> ReadShaderText(std::string_view text, const std::string& file) {
  return Reader(text, file).Read();
}

// Only whole words count: in "uv2 + uv" the first hit is followed by a 2 and rejected, the one at
// 6 is accepted. Words in comments count as well.
bool Mentions(std::string_view text, std::string_view word) {
  auto isLetter = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  for (size_t at = text.find(word); at != std::string_view::npos; at = text.find(word, at + 1)) {
    size_t end = at + word.size();
    if ((at == 0 || !isLetter(text[at - 1])) && (end == text.size() || !isLetter(text[end]))) return true;
  }
  return false;
}

}  // namespace engine
