#!/bin/bash
# tools/help.sh COMMAND FILE...: what a command says of itself at its top, and the options and steps that the code there
# defines. So nothing has to be built or installed first.
sed -n '1d; /^#/!q; s/^# //p' "$1"
shift
[ $# = 0 ] || perl -0777 -ne '
  BEGIN { $text = qr/(?:"(?:[^"\\]|\\.)*"\s*)+/ }
  sub words { join "", $_[0] =~ /"((?:[^"\\]|\\.)*)"/g }
  push @{$ARGV =~ /^tests/ ? \@trials : \@options}, ["$1 " . words($2), words($3)]
    while /"(--[\w-]+)",\s*(nullptr|$text),\s*($text)/g;
  for (/^(?:static )?const StepForm (.*?;)$(?!\n )/gms) {
    push @steps, [words($1), words($2)] while /[({]\s*($text),\s*($text),\s*+[^"]/g;
  }
  END {
    for (["", @options], ["For trying the game:\n", @trials], ["The steps of a session:\n", @steps]) {
      my ($title, @lines) = @$_;
      print "\n$title" if @lines;
      printf "  %-31s %s\n", @$_ for @lines;
    }
  }' $(find "$@" -name '*.cpp' | LC_ALL=C sort)
