#pragma once

namespace engine {

// Where something stands in an object file.
struct FilePlace {
  const char* File = "";  // "windows/Home.xml"; stays for as long as the program runs
  int Line = 0;
  std::string Text() const { return fmt::format("{}:{}", File, Line); }
  [[noreturn]] void Refuse(const std::string& problem) const;  // throws, naming the place
};

// A tag of an object file with all inside. A `use` is already the copy that it stands for.
struct FileElement {
  struct Attribute {
    std::string Name, Value;
    FilePlace At;
  };
  std::string Tag;
  FilePlace At;
  std::vector<Attribute> Attributes;
  std::vector<FileElement> Children;
  std::string TemplateName;  // of a copy; its object is called so unless the file names it

  const Attribute* Find(std::string_view name) const;
  std::string Text(std::string_view name) const;  // empty without the attribute
  bool IsComponent() const { return std::isupper(static_cast<unsigned char>(Tag[0])); }
};

// The object files in content/scenes, windows and models. A path is such as "windows/Home.xml".
namespace ObjectFiles {
std::vector<std::string> PathsIn(const std::string& folder);
std::string AddressOf(const std::string& path);
const FileElement& RootOf(const std::string& path);  // as it is written
void Forget(const std::string& path);                // it is read anew when it is next needed
void ForgetAll();                                    // for Assets
void ForgetTemplates();                              // those that were made of them
// A template that a file may name: its own, one of windows/style.xml, or another file. None if there is no such one.
const FileElement* FindTemplate(const std::string& name, const std::string& path);
FileElement Filled(const FileElement& element);  // with each `use` in it replaced by what it stands for
}  // namespace ObjectFiles

}  // namespace engine
