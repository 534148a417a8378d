namespace engine {

PlayScript::PlayScript(const std::string& file) {
  auto text = Files::Read(file);
  if (!text) throw std::runtime_error("cannot read the script " + file);
  std::istringstream lines(*text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    number++;
    std::istringstream words(line);
    Line next{number};
    if (!(words >> next.Word) || next.Word.starts_with('#')) continue;
    std::getline(words >> std::ws, next.Rest);
    _lines.push_back(next);
  }
}

bool PlayScript::Step(double seconds) {
  _waiting -= seconds;
  while (_next < _lines.size() && _waiting <= 1e-6) {
    auto& line = _lines[_next++];
    try {
      if (line.Word != "wait") throw std::runtime_error("unknown word " + line.Word);
      _waiting = ReadNumber(line.Rest);
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("script line {}: {}: {}", line.Number, line.Word, error.what()));
    }
  }
  return _next < _lines.size() || _waiting > 1e-6;
}

}  // namespace engine
