/*
 * Starts the engine on the "start" scene and returns its result as exit code.
 */
#include "engine/app/app.h"

int main(int count, char** arguments) {
  return Engine::RunApp({.title = "Varnholt", .scene = "start"}, count, arguments);
}
