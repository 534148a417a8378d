// Makes the view-model of its object, for the scenes of tools, where no registry of windows hands one out.
class OwnContext : public Component {
 public:
  std::string ClassName;

  void Created() override { Object().Get<ContextHolder>()->Set(Context::Create(ClassName)); }
};

FIELDS(OwnContext, ClassName)
