/*
 * Finds shaders by name, builds their programs when a draw first needs them, and frees those that
 * go unused. Find asks the table of names, then the built-in files, then the content's packs;
 * reading a text makes Shader objects, whose constructor enters them in that table. Program picks
 * the variant for a pass and its keywords, and links it when the current OpenGL context doesn't
 * have it yet. GiveBackMemory deletes programs but leaves their entries, so that the next call of
 * Program builds them again.
 */
#include "engine/render/Shader.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>
#include <unordered_map>

#include "engine/content/ContentStore.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/BuiltInShaders.h"
#include "engine/render/Forgotten.h"
#include "engine/render/ShaderSource.h"

namespace engine {

namespace {

// Kept to the end of the program: shaders may go later than any static object.
struct Registry {
  // Doesn't own the shaders: each enters itself and takes itself out when it is destroyed. Those
  // in `kept` are held for good.
  std::map<std::string, Shader*, std::less<>> byName;
  std::vector<Ref<Shader>> kept;
  std::set<Hash128> packs;  // whose shaders were read
  std::vector<std::string> globalKeywords;
};
Registry& Known() {
  static Registry& registry = *new Registry;
  return registry;
}

struct PropertyNames {
  std::unordered_map<std::string, PropertyId> ids;
  // A deque, because PropertyName hands out references, which must hold while names are added at
  // the end. A property's id is its index here.
  std::deque<std::string> names;
};
PropertyNames& Names() {
  static PropertyNames& names = *new PropertyNames;
  return names;
}

Shader* Lookup(std::string_view name) {
  auto found = Known().byName.find(name);
  return found == Known().byName.end() ? nullptr : found->second;
}

// The first shader of a text stands for the whole file; an empty list gives null.
Ref<Shader> Keep(const std::vector<Ref<Shader>>& shaders) {
  Known().kept.insert(Known().kept.end(), shaders.begin(), shaders.end());
  return shaders.empty() ? nullptr : shaders[0];
}

// Reads the built-in file that has a shader of this name.
void ReadBuiltIn(std::string_view name) {
  static std::vector<bool> read(BuiltInShaders().size());
  for (size_t i = 0; i < read.size(); ++i) {
    const BuiltInShader& file = BuiltInShaders()[i];
    bool here = false;
    // The name must fill its line to the end, so it isn't found as the beginning of a longer one.
    for (const char* word : {"shader ", "also "})
      here |= file.text.find("\n" + std::string(word) + std::string(name) + "\n") != std::string_view::npos;
    // Each file is read once at most, as its shaders are kept.
    if (!here || read[i]) continue;
    read[i] = true;
    Keep(Shader::Read(file.text, file.name));
  }
}

void ReadContent() {
  for (const std::shared_ptr<PackFile>& pack : ContentStore::Packs()) {
    // Noted before it is read, so a pack with a broken file is logged once and not at each search.
    // Packs opened later are read by the next search that needs them.
    if (!Known().packs.insert(pack->Hash()).second) continue;
    for (const PackEntry& entry : pack->Entries()) {
      if (!entry.path.ends_with(".shader")) continue;
      try {
        Keep(Shader::Read(pack->Read(entry), entry.path));
      } catch (const std::exception& e) {
        // One broken file doesn't keep the others from being read.
        Log::Error(e.what());
      }
    }
  }
}

int64_t compiledInFrame = 0;
bool hasCompiler = false;  // OpenGL has got ready to compile

// Returns the shader even when it is wrong: the log has the reason, and linking then fails, which
// is how Link's caller learns of it.
GLuint Compile(GLenum stage, const std::string& text, const ShaderSource& source) {
  GLuint shader = glCreateShader(stage);
  const char* lines = text.c_str();
  glShaderSource(shader, 1, &lines, nullptr);
  glCompileShader(shader);
  GLint ok = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
  if (!ok) {
    char message[2048] = "";
    glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
    Log::Error("The shader \"" + source.names[0] + "\" (" + source.file + ") is wrong. " + message);
  }
  return shader;
}

bool Link(ShaderProgram& program, const ShaderSource& source) {
  const ShaderPass& pass = source.passes[program.pass];
  GLuint name = glCreateProgram();
  program.name.Set(name);
  GLuint stages[] = {Compile(GL_VERTEX_SHADER, source.VertexText(pass, program.keywords), source),
                     Compile(GL_FRAGMENT_SHADER, source.FragmentText(pass, program.keywords), source)};
  for (GLuint stage : stages) {
    glAttachShader(name, stage);
    // OpenGL only marks an attached shader here; it goes when it is detached after linking.
    glDeleteShader(stage);
  }
  glLinkProgram(name);
  for (GLuint stage : stages) glDetachShader(name, stage);
  compiledInFrame = Time::FrameCount();
  hasCompiler = true;
  GLint ok = 0;
  glGetProgramiv(name, GL_LINK_STATUS, &ok);
  return ok;
}

// Whether a stage reads a texture in another way than textureLod(name, place, 0.0).
bool ReadsSmaller(std::string_view text, std::string_view name) {
  // Looks at each mention of the name. "textureLod(_MainTex, uv, 0.0)" reads the picture itself
  // only, "texture(_MainTex, uv)" may read smaller copies. Any other mention counts as yes, too,
  // even inside a longer name.
  for (size_t at = text.find(name); at != text.npos; at = text.find(name, at + 1)) {
    if (!text.substr(0, at).ends_with("textureLod(")) return true;
    size_t end = at;
    // Starts inside the call's own parenthesis and stops right behind the one that closes it, so
    // calls nested in the place are skipped.
    for (int open = 1; open && end < text.size(); ++end) open += (text[end] == '(') - (text[end] == ')');
    if (!text.substr(0, end).ends_with(", 0.0)")) return true;
  }
  return false;
}

void FindUniforms(ShaderProgram& program, const Shader& shader) {
  const ShaderPass& pass = shader.Pass(program.pass);
  GLuint name = program.name.name;
  auto find = [&](const char* uniform) { return glGetUniformLocation(name, uniform); };
  program.object = find("Object");
  program.view = find("View");
  program.projection = find("Projection");
  program.eye = find("Eye");
  program.time = find("Time");
  program.target = find("Target");
  program.itemColor = find("ItemColor");
  program.uniforms.clear();
  int unit = 0;
  // glUniform1i writes to the program in use, so this must come before the loop.
  glUseProgram(name);
  for (const ShaderProperty& property : shader.Properties()) {
    const std::string& text = PropertyName(property.id);
    GLint location = find(text.c_str());
    bool texture = property.kind == ShaderProperty::Kind::kTexture;
    if (location >= 0) {
      // Keeps a pointer to the property, which lives in the shader's source and so as long as the
      // shader itself. Uniforms that the program doesn't use have the location -1 and are left
      // out.
      program.uniforms.push_back(
          {property.id, location, property.count, property.kind, texture ? unit : 0, &property});
      if (texture) {
        // The same unit that was just stored. Only textures in use take one, so the units have no
        // gaps.
        glUniform1i(location, unit++);
        program.uniforms.back().readsSmaller = ReadsSmaller(pass.functions.text, text) ||
                                               ReadsSmaller(pass.vertex.text, text) ||
                                               ReadsSmaller(pass.fragment.text, text);
      }
    }
    if (texture && (location = find((text + "_ST").c_str())) >= 0) {
      // Static, because the entry keeps its address as the default.
      static const ShaderProperty whole{ShaderProperty::Kind::kVector, 0, 1, {1, 1, 0, 0}, {}};
      program.uniforms.push_back(
          {PropertyOf(text + "_ST"), location, 1, ShaderProperty::Kind::kVector, 0, &whole});
    }
  }
}

}  // namespace

PropertyId PropertyOf(std::string_view name) {
  PropertyNames& all = Names();
  // The size before adding becomes the id: the first name gets 0, the second 1. A known name keeps
  // its id and isn't added again, which keeps ids and indices in step.
  auto [entry, added] = all.ids.try_emplace(std::string(name), static_cast<PropertyId>(all.names.size()));
  if (added) all.names.emplace_back(name);
  return entry->second;
}

// Throws std::out_of_range for an id that PropertyOf never gave.
const std::string& PropertyName(PropertyId id) { return Names().names.at(id); }

Ref<Shader> Shader::Find(std::string_view name) {
  // Each source is read only when the ones before it didn't have the name; null is the answer when
  // none has.
  if (!Lookup(name)) ReadBuiltIn(name);
  if (!Lookup(name)) ReadContent();
  return Lookup(name);
}

Ref<Shader> Shader::FromBytes(std::string text) { return Keep(Read(text, "shader")); }

std::vector<Ref<Shader>> Shader::Read(std::string_view text, const std::string& file) {
  std::vector<Ref<Shader>> shaders;
  for (ShaderSource& source : ReadShaderText(text, file))
    shaders.push_back(MakeAsset<Shader>(std::move(source)));
  return shaders;
}

Shader::Shader(ShaderSource source) : source_(std::make_unique<const ShaderSource>(std::move(source))) {
  SetName(source_->names[0]);
  // A later shader of the same name takes the name over.
  for (const std::string& name : source_->names) Known().byName[name] = this;
  canJoin_ = source_->passes.size() == 1;
  for (const ShaderPass& pass : source_->passes) {
    std::string all = pass.vertex.text + pass.fragment.text + pass.functions.text;
    // Joined neighbours have no space of their own left, so a single one of these words in any
    // stage rules joining out, as does a second pass.
    for (const char* own : {"position", "normal", "tangent", "Object"}) canJoin_ &= !Mentions(all, own);
  }
}

Shader::~Shader() {
  for (const std::string& name : source_->names)
    if (Lookup(name) == this) Known().byName.erase(name);
  for (auto& program : programs_)
    if (GLuint name = program->name.Take()) glDeleteProgram(name);
}

int Shader::DefaultQueue() const { return source_->queue; }
const std::vector<ShaderProperty>& Shader::Properties() const { return source_->properties; }
int Shader::PassCount() const { return static_cast<int>(source_->passes.size()); }
const ShaderPass& Shader::Pass(int index) const { return source_->passes.at(index); }

const ShaderProperty* Shader::FindProperty(PropertyId id) const {
  for (const ShaderProperty& property : source_->properties)
    if (property.id == id) return &property;
  return nullptr;
}

void Shader::SetGlobalKeyword(const std::string& keyword, bool on) {
  std::vector<std::string>& all = Known().globalKeywords;
  // Taken out first, so a keyword is in the list once at most, and turning it off once is enough.
  std::erase(all, keyword);
  if (on) all.push_back(keyword);
}

// Without a graphics processor each program takes 1 MB, and 4 ms to come back: its code is kept on the disk.
void Shader::GiveBackMemory() {
  constexpr int kSpareFrames = 60;
  const int64_t now = Time::FrameCount();
  if (!GpuContext() || now % kSpareFrames) return;
  // Checked at every 60th frame: at frame 240 the compiler goes if the last program was linked in
  // frame 179 or before.
  if (hasCompiler && compiledInFrame < now - kSpareFrames) {
    glReleaseShaderCompiler();
    hasCompiler = false;
  }
  if (!GpuIsSoftware()) return;
  // A shader with several names comes up several times; its deleted programs are no longer valid
  // then and are skipped.
  for (const auto& [name, shader] : Known().byName)
    for (auto& program : shader->programs_) {
      if (!program->name.Valid() || program->usedInFrame >= ForgottenFrame()) continue;
      glDeleteProgram(program->name.Take());
      // Resets the context as well, so that Program sees a difference and links again. Otherwise
      // the entry would look like one whose code is wrong.
      program->name = {};
    }
}

const ShaderProgram* Shader::Program(int pass, const std::vector<std::string>& on) const {
  uint32_t keywords = 0;
  const std::vector<std::string>& global = Known().globalKeywords;
  // One bit for each keyword that the shader itself knows: with the first and third of them on,
  // the mask is 5. Others are ignored and make no new variant. The mask has room for 32.
  for (size_t i = 0; i < source_->keywords.size(); ++i) {
    const std::string& keyword = source_->keywords[i];
    if (std::find(on.begin(), on.end(), keyword) != on.end() ||
        std::find(global.begin(), global.end(), keyword) != global.end())
      keywords |= 1u << i;
  }
  ShaderProgram* program = nullptr;
  for (auto& known : programs_)
    if (known->pass == pass && known->keywords == keywords) program = known.get();
  if (!program) {
    // Held by pointer, so programs handed out before stay in place when the list grows.
    programs_.push_back(std::make_unique<ShaderProgram>());
    program = programs_.back().get();
    program->pass = pass;
    program->keywords = keywords;
  }
  // Also true for a new entry. A failed link leaves the context noted and the name empty, so wrong
  // code isn't compiled again at each draw.
  if (program->name.context != GpuContext()) {
    if (Link(*program, *source_)) {
      FindUniforms(*program, *this);
    } else if (GLuint name = program->name.Take()) {
      glDeleteProgram(name);
    }
  }
  // GiveBackMemory goes by this frame, so a program in use has to be asked for here again and not
  // be held over many frames.
  program->usedInFrame = Time::FrameCount();
  return program->name.name ? program : nullptr;
}

}  // namespace engine
