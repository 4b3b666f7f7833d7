#include "tests/drivers/session.h"

int main(int count, char** arguments) { return RunTestbed({arguments + 1, arguments + count}); }
