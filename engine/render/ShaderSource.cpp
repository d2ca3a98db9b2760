// Makes whole GLSL texts of a shader's few lines.
#include "engine/render/ShaderSource.h"

#include "engine/render/VertexLayout.h"

namespace engine {

namespace {

// What the vertex code hands over, when the fragment code asks for it.
struct Handed {
  const char *type, *name;
};
constexpr Handed kHanded[] = {{"vec2", "uv"},     {"vec2", "uv2"},         {"vec4", "color"},
                              {"vec3", "normal"}, {"vec3", "worldNormal"}, {"vec3", "worldPosition"}};

// Vectors and colours both fall to the default, vec4. A texture brings a second uniform, with its
// scale in xy and its offset in zw.
std::string Declare(const ShaderProperty& property) {
  using Kind = ShaderProperty::Kind;
  const std::string& name = PropertyName(property.id);
  switch (property.kind) {
    case Kind::kFloat:
      return "uniform float " + name + ";\n";
    case Kind::kMatrix:
      return "uniform mat4 " + name + ";\n";
    case Kind::kTexture:
      return "uniform sampler2D " + name + ";\nuniform vec4 " + name + "_ST;\n";
    case Kind::kVectors:
      return "uniform vec4 " + name + "[" + std::to_string(property.count) + "];\n";
    default:
      return "uniform vec4 " + name + ";\n";
  }
}

// With #line, compiler messages name lines of the shader file instead of the assembled text.
std::string Placed(const ShaderPass::Code& code) {
  return code.text.empty() ? "" : "#line " + std::to_string(code.line) + "\n" + code.text;
}

}  // namespace

// GLSL wants #version before anything else. Bit i of the mask defines keyword i: 5 defines the
// first and the third.
std::string ShaderSource::Head(const ShaderPass& pass, uint32_t on) const {
  std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
  for (size_t i = 0; i < keywords.size(); ++i)
    if (on & (1u << i)) text += "#define " + keywords[i] + "\n";
  text +=
      "uniform mat4 Object, View, Projection;\nuniform vec3 Eye;\nuniform vec2 Time;\nuniform vec4 Target;\n";
  for (const ShaderProperty& property : properties) text += Declare(property);
  return text;
}

std::string ShaderSource::VertexText(const ShaderPass& pass, uint32_t on) const {
  std::string text = Head(pass, on);
  text += "uniform vec4 ItemColor;\n";
  // The index in this list becomes the input's location, so the order must match the slots.
  const char* inputs[kSlotCount] = {"vec3 inPosition", "vec3 inNormal", "vec4 inTangent",
                                    "vec2 inUv",       "vec2 inUv2",    "vec4 inColor"};
  for (int i = 0; i < kSlotCount; ++i)
    text += "layout(location = " + std::to_string(i) + ") in " + inputs[i] + ";\n";
  for (const std::string& share : shared) text += "out " + share + ";\n";
  // Names that nobody asks for become locals of main, so vertex code can set them either way.
  // FragmentText makes the same test, since each "in" needs its "out"; the functions are searched
  // too because both stages contain them.
  std::string locals;
  for (const Handed& h : kHanded) {
    bool asked = Mentions(pass.fragment.text, h.name) || Mentions(pass.functions.text, h.name);
    (asked ? text : locals) += std::string(asked ? "out " : "  ") + h.type + " " + h.name + ";\n";
  }
  text += Placed(pass.functions);
  text += "void main() {\n" + locals +
          "  vec3 position = inPosition; vec4 tangent = inTangent; float push = 0.0;\n"
          "  normal = inNormal; uv = inUv; uv2 = inUv2; color = inColor * ItemColor;\n";
  // The _ST uniform exists only if the property is declared. The pass's own code comes later and
  // sees the scaled uv.
  for (const ShaderProperty& property : properties)
    if (PropertyName(property.id) == "_MainTex") text += "  uv = uv * _MainTex_ST.xy + _MainTex_ST.zw;\n";
  // The pass's code may change position, normal or push before they are used here. worldPosition
  // and worldNormal are set after it, so values it gives them are lost.
  text += Placed(pass.vertex) +
          "\n  vec4 world = Object * vec4(position, 1.0);\n"
          "  worldPosition = world.xyz;\n"
          "  worldNormal = mat3(Object) * normal;\n"
          "  vec4 seen = View * world;\n"
          "  gl_Position = Projection * seen;\n";
  // Changes depth alone: the pushed z / w is multiplied by the old w, which the GPU divides out
  // again. With a pushed 6 / 8 and an old w of 10, z becomes 7.5 and ends as 0.75.
  if (Mentions(pass.vertex.text, "push"))
    text +=
        "  vec4 pushed = Projection * (seen + vec4(0.0, 0.0, push, 0.0));\n"
        "  gl_Position.z = pushed.z / pushed.w * gl_Position.w;\n";
  return text + "}\n";
}

// Inside its own macro, texture isn't expanded again and reaches the built-in function. The macro
// takes two arguments, so a pass can't give a bias itself.
std::string ShaderSource::FragmentText(const ShaderPass& pass, uint32_t on) const {
  std::string text = Head(pass, on);
  // Of a picture's smaller copies, the next larger one than is needed: the nearest one may be too blurred,
  // and things that grow slowly would jump between the two.
  text += "#define texture(map, at) texture(map, at, -0.5)\n";
  for (const std::string& share : shared) text += "in " + share + ";\n";
  for (const Handed& h : kHanded)
    if (Mentions(pass.fragment.text, h.name) || Mentions(pass.functions.text, h.name))
      text += std::string("in ") + h.type + " " + h.name + ";\n";
  // Without fragment code the result stays opaque white.
  return text + "out vec4 result;\n" + Placed(pass.functions) + "void main() {\n  result = vec4(1.0);\n" +
         Placed(pass.fragment) + "\n}\n";
}

}  // namespace engine
