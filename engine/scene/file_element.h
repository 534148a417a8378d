#pragma once

namespace engine {

// A place in an object file.
struct FilePlace {
  const char* File = "";  // such as "windows/Home.xml"; valid as long as the program runs
  int Line = 0;
  std::string Text() const { return fmt::format("{}:{}", File, Line); }
  [[noreturn]] void Refuse(const std::string& problem) const;  // throws an error that names the place
};

// A tag of an object file, with everything inside it. A `use` has already been replaced by its copy.
struct FileElement {
  struct Attribute {
    std::string Name, Value;
    FilePlace At;
  };
  std::string Tag;
  FilePlace At;
  std::vector<Attribute> Attributes;
  std::vector<FileElement> Children;
  std::string TemplateName;  // for a copy; also the name of its object, unless the file gives it another

  const Attribute* Find(std::string_view name) const;
  std::string Text(std::string_view name) const;  // empty if it has no such attribute
  bool IsComponent() const { return std::isupper(static_cast<unsigned char>(Tag[0])); }
};

// The object files in content/scenes, windows and models. A path is such as "windows/Home.xml".
namespace ObjectFiles {
std::vector<std::string> PathsIn(const std::string& folder);
std::string AddressOf(const std::string& path);
const FileElement& RootOf(const std::string& path);  // as written in the file
void Forget(const std::string& path);                // the file is read again when it is next needed
void ForgetAll();                                    // for Assets
void ForgetTemplates();                              // the templates made from these files
// Finds a template by name: one in the same file, one in windows/style.xml, or another file. None if there is no such
// template.
const FileElement* FindTemplate(const std::string& name, const std::string& path);
FileElement Filled(const FileElement& element);  // with each `use` in it replaced by its copy
}  // namespace ObjectFiles

}  // namespace engine
