namespace sample { }
