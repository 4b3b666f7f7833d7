#include "engine/app/app.h"
#include "server/local_backend.h"

int main(int count, char** arguments) {
  Server::LocalBackend backend;
  auto prepare = [&](const Engine::AppOptions& options) { backend.Open(options); };
  return Engine::RunApp({.title = "Varnholt", .scene = "start", .prepare = prepare}, count, arguments);
}
