namespace engine {

FIELDS(Label, Text, Term, Parameters, FontSize, Align, Outline, VisibleCharacters)

void Label::Paint(Painter& painter) {}

}  // namespace engine
