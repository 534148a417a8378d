/*
 * Lists QuitApp, so that it can be referred to by name.
 */
#include "game/devtools/gallery/application_quit_button.h"

FIELDS(ApplicationQuitButton, QuitApp)
