#!/bin/bash
# Nothing here reads files beside the repository: a clone builds and plays wherever it lies.
! grep -rnE '(\.\./|/work/)shared/' --exclude-dir={.git,build} --exclude="$(basename "$0")" .
