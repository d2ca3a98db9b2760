/*
 * Turns the text of an animator into parameters, layers, states and transitions. ReadText cuts the
 * text into lines, a Line cuts each into words, and GraphReader takes these from the front and
 * fills the graph by what the first word says. States and transitions go to the layer read last,
 * so the order of lines counts. Names are checked after the last line, so a transition may lead to
 * a state written further down. The new graph replaces the old one only if nothing has thrown.
 */
#include "engine/animation/AnimatorGraph.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"

namespace engine {

void AnimatorParameter::Fields(FieldVisitor& f) { f("kind", kind), f("name", name), f("start", start); }
void AnimatorMotion::Fields(FieldVisitor& f) { f("clip", clip), f("at", at); }
void AnimatorStateData::Fields(FieldVisitor& f) {
  f("name", name), f("tag", tag), f("motions", motions), f("blend", blend), f("speed", speed);
  f("speedParameter", speedParameter);
}
void AnimatorCondition::Fields(FieldVisitor& f) {
  f("test", test), f("parameter", parameter), f("value", value);
}
void AnimatorTransition::Fields(FieldVisitor& f) {
  f("from", from), f("to", to), f("conditions", conditions), f("exitTime", exitTime), f("duration", duration);
  f("inSeconds", inSeconds), f("offset", offset);
}
void AnimatorLayer::Fields(FieldVisitor& f) {
  f("name", name), f("weight", weight), f("mask", mask), f("states", states), f("transitions", transitions);
}
void AnimatorGraph::Fields(FieldVisitor& f) { f("parameters", parameters), f("layers", layers); }

namespace {

// The words of one line, taken from the front.
class Line {
 public:
  // Blanks end a word, while a comma or colon outside quotes is a word of its own: "Speed: Walk 0"
  // gives Speed, :, Walk and 0. Other signs need blanks around them, so "Speed>0.1" stays one
  // word. Quotes are dropped but keep blanks inside a word. No word is ever empty, which
  // ReadDuration needs when it looks at the last character.
  explicit Line(std::string_view text) {
    bool quoted = false;
    for (char c : std::string_view(text).substr(0, text.find('#'))) {
      if (c == '"')
        quoted = !quoted;
      else if (!quoted && (c == ' ' || c == '\t' || c == '\r'))
        word_ = false;
      else if (!quoted && (c == ',' || c == ':')) {
        words_.emplace_back(1, c);
        word_ = false;
      } else if (word_)
        words_.back() += c;
      else
        StartWord(c);
    }
  }
  bool Empty() const { return at_ == words_.size(); }
  bool Is(std::string_view word) const { return !Empty() && words_[at_] == word; }
  // ++at_ is at least 1 and so counts as true; without a match nothing is taken, and the caller
  // can try another word.
  bool Take(std::string_view word) { return Is(word) && ++at_; }
  std::string Word(const char* what) {
    if (Empty()) throw std::invalid_argument(Format("{0} is missing", what));
    return words_[at_++];
  }
  float Number(const char* what) {
    std::string word = Word(what);
    double value;
    if (!ParseFloat(word, value)) throw std::invalid_argument(Format("{0} is no number: '{1}'", what, word));
    return static_cast<float>(value);
  }
  bool HasNumber() const {
    double value;
    return !Empty() && ParseFloat(words_[at_], value);
  }
  void Expect(std::string_view word) {
    if (!Take(word)) throw std::invalid_argument(Format("'{0}' is missing", word));
  }

 private:
  void StartWord(char first) {
    words_.emplace_back(1, first);
    word_ = true;
  }
  std::vector<std::string> words_;
  size_t at_ = 0;
  bool word_ = false;
};

// Tries the names of E at the front of the line. Without a match both the line and the value stay
// as they were, so the caller's default holds.
template <class E>
bool TakeEnum(Line& line, E& value) {
  for (const EnumName& name : NamesOf<E>())
    if (line.Take(name.name)) return value = static_cast<E>(name.value), true;
  return false;
}

class GraphReader {
 public:
  explicit GraphReader(AnimatorGraph& graph) : graph_(graph) {}

  void Read(Line line) {
    AnimatorParameter parameter;
    if (TakeEnum(line, parameter.kind)) {
      parameter.name = line.Word("the parameter's name");
      // "false" and a missing value both leave the start at 0.
      if (line.Take("true"))
        parameter.start = 1;
      else if (!line.Take("false") && !line.Empty())
        parameter.start = line.Number("the start value");
      graph_.parameters.push_back(parameter);
    } else if (line.Take("layer")) {
      ReadLayer(line);
    } else {
      if (graph_.layers.empty()) throw std::invalid_argument("a layer must come first");
      line.Take("state") ? ReadState(line) : ReadTransition(line);
    }
    // The readers stop at a word they don't know and leave it to be reported here, so nothing at a
    // line's end is dropped silently.
    if (!line.Empty()) throw std::invalid_argument(Format("'{0}' isn't understood", line.Word("")));
  }

  // Names are known only at the end.
  void Check() const {
    for (const AnimatorLayer& layer : graph_.layers) {
      if (layer.states.empty()) throw std::invalid_argument(Format("layer {0} has no state", layer.name));
      for (const AnimatorStateData& state : layer.states) {
        if (!state.blend.empty()) NeedParameter(state.blend);
        if (!state.speedParameter.empty()) NeedParameter(state.speedParameter);
      }
      for (const AnimatorTransition& transition : layer.transitions) {
        // An empty name stands for any state, so there is nothing to look up.
        for (const std::string& name : {transition.from, transition.to})
          if (!name.empty() &&
              std::none_of(layer.states.begin(), layer.states.end(), [&](auto& s) { return s.name == name; }))
            throw std::invalid_argument(Format("layer {0} has no state {1}", layer.name, name));
        for (const AnimatorCondition& condition : transition.conditions) NeedParameter(condition.parameter);
      }
    }
  }

 private:
  void NeedParameter(const std::string& name) const {
    if (std::none_of(graph_.parameters.begin(), graph_.parameters.end(),
                     [&](auto& p) { return p.name == name; }))
      throw std::invalid_argument(Format("there is no parameter {0}", name));
  }

  void ReadLayer(Line& line) {
    AnimatorLayer& layer = graph_.layers.emplace_back();
    // The name goes on until "weight" or "mask", joined by single blanks, so "Base Layer" needs no
    // quotes. "weight" must come before "mask".
    layer.name = line.Word("the layer's name");
    while (!line.Empty() && !line.Is("weight") && !line.Is("mask")) layer.name += " " + line.Word("");
    if (line.Take("weight")) layer.weight = line.Number("the weight");
    if (!line.Take("mask")) return;
    do layer.mask.push_back(line.Word("an object of the mask"));
    while (line.Take(","));
  }

  void ReadState(Line& line) {
    AnimatorStateData state;
    state.name = line.Word("the state's name");
    if (line.Take("=")) {
      if (line.Take("blend"))
        ReadBlend(line, state);
      else
        state.motions = {{line.Word("the clip")}};
    }
    // These may come in any order, and a repeated one replaces the earlier.
    while (!line.Empty()) {
      if (line.Take("speed"))
        state.speed = line.Number("the speed");
      else if (line.Take("times"))
        state.speedParameter = line.Word("the speed's parameter");
      else if (line.Take("tag"))
        state.tag = line.Word("the tag");
      else
        break;
    }
    graph_.layers.back().states.push_back(std::move(state));
  }

  void ReadBlend(Line& line, AnimatorStateData& state) {
    state.blend = line.Word("the blend's parameter");
    line.Expect(":");
    do {
      std::string clip = line.Word("a clip");
      state.motions.push_back({clip, line.Number("the clip's place")});
    } while (line.Take(","));
    // The motions must end up sorted by place, however they were written; clips at the same place
    // keep their written order.
    std::stable_sort(state.motions.begin(), state.motions.end(),
                     [](auto& a, auto& b) { return a.at < b.at; });
  }

  void ReadTransition(Line& line) {
    AnimatorTransition transition;
    transition.from = line.Word("a state");
    if (transition.from == "any") transition.from.clear();
    line.Expect("->");
    transition.to = line.Word("the next state");
    // The parts after the target may come in any order. For "Idle -> Walk when Speed > 0.1 and not
    // Poke over 0.2", "when" reads two conditions, as "and" asks for another, then "over" gives
    // 0.2 seconds.
    while (!line.Empty()) {
      if (line.Take("at")) {
        transition.exitTime = line.Number("the time");
      } else if (line.Take("from")) {
        transition.offset = line.Number("the place where it begins");
      } else if (line.Take("over")) {
        ReadDuration(line.Word("the duration"), transition);
      } else if (line.Take("when")) {
        do ReadCondition(line, transition.conditions.emplace_back());
        while (line.Take("and"));
      } else {
        break;
      }
    }
    // exitTime starts at -1, which means any time, so without a condition nothing would say when
    // to leave. "at 0" is enough.
    if (transition.conditions.empty() && transition.exitTime < 0)
      throw std::invalid_argument("a transition needs \"when\" or \"at\"");
    graph_.layers.back().transitions.push_back(std::move(transition));
  }

  void ReadDuration(std::string word, AnimatorTransition& transition) {
    // "25%" becomes 0.25 laps of the state that is left, "0.2" stays 0.2 seconds. The percent sign
    // must go before the number is parsed.
    transition.inSeconds = word.back() != '%';
    if (!transition.inSeconds) word.pop_back();
    double value;
    if (!ParseFloat(word, value))
      throw std::invalid_argument(Format("the duration is no number: '{0}'", word));
    transition.duration = static_cast<float>(transition.inSeconds ? value : value / 100);
  }

  void ReadCondition(Line& line, AnimatorCondition& condition) {
    bool negated = line.Take("not");
    condition.parameter = line.Word("a parameter");
    // "not Poke" gives kIfNot and "Speed > 0.1" gives kGreater with 0.1. A bare "Poke" keeps the
    // default kIf and needs no number.
    if (negated)
      condition.test = AnimatorCondition::Test::kIfNot;
    else if (TakeEnum(line, condition.test))
      condition.value = line.Number("the value");
  }

  AnimatorGraph& graph_;
};

}  // namespace

void AnimatorGraph::ReadText(std::string_view text) {
  AnimatorGraph read;
  GraphReader reader(read);
  int number = 0;
  for (const std::string& written : Split(text, '\n')) {
    // Empty lines and remarks count too, so the number in an error fits the text.
    ++number;
    Line line(written);
    if (line.Empty()) continue;
    try {
      reader.Read(line);
    } catch (const std::invalid_argument& error) {
      throw std::invalid_argument(Format("line {0}: {1}", number, error.what()));
    }
  }
  reader.Check();
  *this = std::move(read);
}

}  // namespace engine
