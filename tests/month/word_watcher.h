#pragma once

#include <regex>

#include "engine/canvas/fingers.h"
#include "engine/view/text.h"
#include "services/server_content.h"
#include "tests/month/watcher.h"

// Every word on the screen comes from a text that has both an English and a German version. When played in German, this
// also finds keys, unfilled placeholders, and English texts in the code or on the server.
class WordWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 2;  // seconds, which is less than the player waits between touches
    if (Now.Seconds % often != 0) return;
    if (_known.empty()) LearnWords();
    for (auto canvas : Canvas::All())
      for (auto& element : canvas->Elements())
        for (auto visual : element.Visuals)
          if (auto label = dynamic_cast<Label*>(visual)) Read(*label);
    constexpr int seldom = 30;
    if (Now.Seconds % seldom != 0) return;
    for (auto label : Scenes::FindAll<Label>())  // their words are not checked: the signs on the floor stay English
      if (!label->Object().GetAbove<Canvas>()) RefuseStandIn(*label);
  }

 private:
  static constexpr std::string_view Unwritten = "…";
  static constexpr auto SameInBoth = "Lv LV MAX ID GUEST";
  static constexpr auto ProperNames = "English Deutsch Warm Cup Games Google Bramble Juniper Mocha Biscuit Clementine";

  // Skips words with digits, which are amounts or parts of ids, and single letters.
  static std::vector<std::string> WordsOf(const std::string& richText) {
    std::string text;
    for (auto& piece : RichText::Read(richText)) text += piece.Text + " ";
    static const std::regex id("[0-9a-f]{8}-[0-9a-f-]{27}");
    if (std::ranges::count(text, '-') > 1) text = std::regex_replace(text, id, "");
    static const std::regex file(" (/[^ /]+){2,}");
    if (std::ranges::count(text, '/') > 1) text = std::regex_replace(text, file, "");
    auto isInWord = [](unsigned char byte) { return std::isalnum(byte) != 0; };
    std::vector<std::string> words;
    for (auto from = text.begin(); (from = std::find_if(from, text.end(), isInWord)) != text.end();) {
      std::string word(from, std::find_if_not(from, text.end(), isInWord));
      from += std::ssize(word);
      if (word.size() < 2 || word.find_first_of("0123456789") != word.npos) continue;
      word[0] = static_cast<char>(std::tolower(static_cast<uint8_t>(word[0])));  // any word may start a sentence
      words.push_back(word);
    }
    return words;
  }

  void Learn(const std::string& english, const std::string& german) {
    if (english.empty() || german.empty() || english == Unwritten || german == Unwritten) return;
    for (auto& word : WordsOf(Localization::Language() == "German" ? german : english)) _known.insert(word);
  }

  void LearnFromServer(const Json& rows) {
    for (auto& row : rows)
      for (std::string key : {"title", "content"}) Learn(row.value(key, ""), row.value(key + "_de", ""));
  }

  // The last two cells of a line are the headers in English and German.
  void LearnPromotions() {
    std::ifstream file(CONTENT_FOLDER "/server/storage/promotion/file_manager.csv");
    for (std::string line; std::getline(file, line);) {
      auto german = line.rfind(','), english = line.rfind(',', german - 1);
      Learn(line.substr(english + 1, german - english - 1), line.substr(german + 1));
    }
  }

  void LearnWords() {
    for (auto& [path, time] : Files::List(CONTENT_FOLDER "/texts", ".tsv")) {
      std::ifstream file(path);
      for (std::string key, rest; std::getline(file, key, '\t') && std::getline(file, rest);)
        if (auto texts = Localization::Find(key)) Learn(texts->at(0), texts->at(1));
    }
    LearnFromServer(ServerContent::Read("posts.json")["postList"]);
    LearnFromServer(ServerContent::Read("notices.json")["rows"]);
    LearnFromServer(ServerContent::Read("store.json")["products"]);
    LearnPromotions();
    for (auto words : {SameInBoth, ProperNames}) Learn(words, words);
  }

  void RefuseStandIn(const Label& label) {
    auto text = label.Shown();
    if (text == Unwritten || Localization::Find(text) || text.find("{[") != text.npos)
      Complain(fmt::format("{} shows '{}'", Fingers::PathOf(label.Object()), text));
  }

  void Read(const Label& label) {
    auto text = label.Shown();
    if (_read.contains(text) || Group::AlphaAt(label.Object()) <= 0) return;
    _read.insert(text);
    RefuseStandIn(label);
    for (auto& word : WordsOf(text))
      if (_known.insert(word).second)
        Complain(fmt::format("{} shows '{}', which has no translation, in '{}'", Fingers::PathOf(label.Object()), word,
                             text));
  }

  std::unordered_set<std::string> _known;  // words
  std::unordered_set<std::string> _read;   // whole texts
};
