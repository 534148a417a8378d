/*
 * Puts QuitApp of ApplicationQuitButton into its FIELDS list.
 */
#include "game/foundation/components/application_quit_button.h"

FIELDS(ApplicationQuitButton, QuitApp)
